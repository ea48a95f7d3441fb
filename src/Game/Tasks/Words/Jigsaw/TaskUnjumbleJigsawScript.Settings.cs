using Quendrix.Utils;

namespace Quendrix.TaskScripts;

/// <summary>The three settings of all jigsaws: the faint picture on the board, snapping to it, and pieces that are turned.</summary>
public sealed partial class TaskUnjumbleJigsawScript
{
    const string HelperImage = "JigsawHelperImage", Snap = "JigsawSnap", TileRotation = "JigsawTileRotation";

    static readonly Dictionary<string, string> flags = new()
    {
        [HelperImage] = "jigsaw_helper_image",
        [Snap] = "jigsaw_snap",
        [TileRotation] = "jigsaw_tile_rotation",
    };

    bool showHelperImage, snapToImage, enableRotation;

    /// <summary>The youngest children never get turned pieces.</summary>
    static bool MayTurn => Settings.LevelOfDifficulty > 0;

    static int RandomTurns() => Chance.Below(3);

    void ReadSettings()
    {
        // The partner edition has no button for these settings, and its children are the youngest.
        jigsawImage.Enabled = showHelperImage = AppConfig.IsPartner || Settings.HasFlag(flags[HelperImage]);
        snapToImage = showHelperImage && Settings.HasFlag(flags[Snap]);
        enableRotation = MayTurn && Settings.HasFlag(flags[TileRotation]);
    }

    public void SettingsDialog()
    {
        if (DialogM.isShown() || !IsLoaded) return;
        SetPause(true);
        DialogM.CbDialogItem[] boxes = [Box(HelperImage, showHelperImage), Box(Snap, snapToImage), Box(TileRotation, enableRotation)];
        DialogM.CreateCheckBoxDialog(Object, MayTurn ? boxes : boxes[..^1], OnToggleJigsawCheckBox,
            onFlagBtn: Backend.HasServer ? _ => BugSelectDialog.OpenOverDialog(task.lesson) : null, onCloseBtn: _ => DialogM.Destroy());
        StartSequence(ResumeAfterDialog());

        static DialogM.CbDialogItem Box(string id, bool isChecked) => new(id, Localization.Translate(id), isChecked);

        IEnumerator<Wait> ResumeAfterDialog()
        {
            yield return Wait.Until(() => !DialogM.isShown());
            SetPause(false);
        }
    }

    void OnToggleJigsawCheckBox(bool isCheck, string flag)
    {
        Settings.SetFlag(flags[flag], isCheck);
        if (tray is null || board.IsComplete) return;
        if (flag == HelperImage) jigsawImage.Enabled = showHelperImage = isCheck;
        else if (flag == Snap) snapToImage = isCheck;
        else SetItemRotated(enableRotation = isCheck);
    }

    /// <summary>Turns the single pieces that are not at home at random, or all pieces upright.</summary>
    void SetItemRotated(bool rotate)
    {
        foreach (var item in jigsawItems)
        {
            var piece = item.Piece;
            if (!rotate) board.Turn(piece, -piece.Turns);
            else if (tray!.Holds(item) || piece.Group.Count == 1 && !piece.IsNearHome(padding)) piece.Turns = RandomTurns();
            item.ShowTurns(SettleSeconds);
        }
        ShowBoard(SettleSeconds);
    }
}
