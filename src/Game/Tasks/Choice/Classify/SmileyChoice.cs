namespace Quendrix.TaskScripts;

/// <summary>One group of the smileys view: the figure whose regions are the choices, and the region that was chosen.</summary>
public sealed class SmileyChoice(SkelAnimControl figure)
{
    public const string QuestionRegion = "question1_box";

    const string RegionEnding = "1_box";
    const float TapSpeed = 1.5f, NodSeconds = 1.5f;

    static readonly string[] finalChoices = ["hard", "easy", "cant"];

    public SceneObject Object => figure.Object;

    /// <summary>The name of the chosen region; empty while there is none.</summary>
    public string Answer { get; private set; } = "";

    /// <summary>False while the figure shows its answer to a touch.</summary>
    bool isIdle = true;

    /// <summary>The regions that count as answers.</summary>
    public IEnumerable<SceneObject> Choices => Object.Children.Where(region => IsChoice(region.Name));

    /// <summary>The front-most region at this point of the world that reacts to a touch; null when there is none.</summary>
    public string? RegionAt(Vec2 point) => Rays.All2D(point).Select(hit => hit.Object)
        .FirstOrDefault(region => region.Parent == Object && figure.animGroupSkeleton.Any(group => group.b_box_name == region.Name))?.Name;

    public void Touch(string region)
    {
        figure.StopSequences();
        figure.PlayNext2(region, force: true, isSingleSkeleton: true, trackIndexForce: 0, timeScaleForce: TapSpeed);
        if (IsChoice(region)) Answer = region;
        else if (region.Contains("question")) Answer = "";
        isIdle = false;
    }

    /// <summary>Another group was touched: a figure without a final choice goes back to rest.</summary>
    public void Rest() => isIdle = !finalChoices.Any(Answer.Contains);

    /// <summary>The figure sways, or the chosen face nods.</summary>
    public void Stir()
    {
        if (isIdle) figure.PlayAnim(0, "idle", playTime: Chance.Range(1.1f, 1.5f));
        else if (Answer.Split(RegionEnding)[0] + "_node" is var nod && figure.CheckAnimExist(nod) && !figure.GetAllAnims().Any(figure.IsPlaying))
        {
            figure.StopAllAnim();
            figure.PlayAnim(0, nod, playTime: NodSeconds);
        }
    }

    /// <summary>Shows a stored answer; one that the figure doesn't offer is ignored.</summary>
    public void Restore(string region)
    {
        if (!IsChoice(region)) return;
        (Answer, isIdle) = (region, false);
        figure.SetAnimationToEnd(region);
    }

    bool IsChoice(string region) => figure.isBoundBoxTextExist(region);
}
