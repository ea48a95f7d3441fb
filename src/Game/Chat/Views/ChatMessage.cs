using System.Globalization;
using Quendrix.Utils;

namespace Quendrix.Handlers;

/// <summary>One row of a room: a bubble with a text, a picture or a sticker; or the date between two days.</summary>
public sealed partial class ChatMessage : QuendrixController
{
    public enum Type { Text, Image, Utility = 4 }

    /// <summary>Out is the user's own message, on the right.</summary>
    public enum Direction { Out, In }

    float viewWidth;
    Action? onResized;
    (string Text, int Edits, long Time) beforeEdit;

    public DBMessage dbm { get; private set; } = null!;
    public Type MessageType { get; private set; }
    public bool Output { get; private set; }

    /// <summary>The size of the bubble; the feed stacks rows by its height.</summary>
    public Vec2 Size { get; private set; }

    public new string Id => dbm.Id ?? "";
    public DateTime CreatedAt => LocalTime(dbm.created_at);
    public Vec3 bubblePos => body.LocalPosition;

    /// <summary>Setting another text counts as an edit. Pictures and stickers keep theirs.</summary>
    public string Caption
    {
        get => dbm.text;
        set
        {
            if (MessageType != Type.Text || value == dbm.text) return;
            beforeEdit = (dbm.text, dbm.edited, dbm.updated_at);
            (dbm.text, dbm.edited, dbm.updated_at) = (value, dbm.edited + 1, CloudAuthUtils.ServerTime);
            LayOut();
        }
    }

    public bool Highlighted
    {
        get => highlight.Enabled;
        set => highlight.Enabled = value;
    }

    static CultureInfo Culture => Localization.currentCultureInfo ?? CultureInfo.InvariantCulture;

    /// <param name="onResized">Called when the row's picture has arrived.</param>
    public static ChatMessage CreateMessage(SceneObject parent, DBMessage dbm, Direction dir, float viewWidth,
        Action<string> onClick, Action onResized)
    {
        var row = new SceneObject("Message_" + dbm.Id, parent).Add<ChatMessage>();
        (row.dbm, row.Output, row.viewWidth, row.onResized) = (dbm, dir == Direction.Out, viewWidth, onResized);
        row.Build();
        var button = row.Object.Add<ButtonS>();
        (button.SetNotScaleOnClick, button.muteClickSound) = (true, true);
        button.SubscribeOnButtonClick((int _) => onClick(row.Id));
        button.SubscribeOnButtonLongClick(_ => row.Highlighted = !row.Highlighted);
        return row;
    }

    /// <summary>The date above the first message of a day.</summary>
    public static ChatMessage CreateUtilityBubble(SceneObject parent, DBMessage first, float viewWidth)
    {
        var row = new SceneObject("utility", parent).Add<ChatMessage>();
        (row.dbm, row.MessageType, row.Size) = (new("utility", "") { created_at = first.created_at }, Type.Utility, new(viewWidth / 2, 30));
        row.dbm.text = row.CreatedAt.ToString(row.CreatedAt.Year == DateTime.Now.Year ? "m" : "dd MMMM yyyy", Culture);
        UiSprites.CreateRounded("MessageBubble", row.Object, "circleR40", row.Size, ColorUtils.CreamShade);
        UTextCreate.CreateFitted(row.Object, "Text", row.dbm.text, row.Size, new(0, 0, -0.1f), 18, ChatLook.Ink);
        return row;
    }

    public void HideDate()
    {
        foreach (var part in Object.Children.ToArray()) part.Destroy();
        Size = Vec2.Zero;
    }

    public void UndoEdit()
    {
        if (beforeEdit.Text is null) return;
        (dbm.text, dbm.edited, dbm.updated_at) = beforeEdit;
        LayOut();
        onResized?.Invoke();
    }

    /// <summary>The first letters of the first two words, or the first two letters of the only word.</summary>
    public static string InitialsOf(string name)
    {
        string[] words = name.Split([' ', '_', '.'], StringSplitOptions.RemoveEmptyEntries);
        var letters = words.Length > 1 ? words.Select(word => word.EnumerateRunes().First()) : name.EnumerateRunes();
        return string.Concat(letters.Take(2)).ToUpperS();
    }

    /// <summary>"14:05", and for an edited message "changed today 14:05" or "changed 3 May 14:05".</summary>
    string TimeText()
    {
        if (dbm.updated_at < 1) return "";
        var updated = LocalTime(dbm.updated_at);
        string time = updated.ToString("t", Culture);
        if (dbm.edited < 1) return time;
        string day = updated.Date == DateTime.Today ? Localization.Translate("today") : updated.ToString("m", Culture);
        return $"{Localization.Translate("edited")} {day} {time}";
    }

    /// <summary>A time that no calendar can show, as in a damaged record, counts as now.</summary>
    static DateTime LocalTime(long serverTicks)
    {
        long ticks = serverTicks - CloudAuthUtils.ServerTimeOffset;
        bool isSound = ticks > DateTime.UnixEpoch.Ticks && ticks < DateTime.UtcNow.AddYears(20).Ticks;
        return isSound ? new DateTime(ticks, DateTimeKind.Utc).ToLocalTime() : DateTime.Now;
    }
}
