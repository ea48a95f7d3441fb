namespace Quendrix;

/// <summary>Diamonds to collect.</summary>
public static partial class TaskUtils
{
    /// <param name="isRandom">The crystal has one of the eight colours, at random.</param>
    public static CrystalScrt CreateCrystalObj(SceneObject? parentTrf, bool isRandom = false)
    {
        var crystal = Templates.Instantiate("Templates/Tasks/Common/prefCrystal", parentTrf)!;
        crystal.Name = "Crystal";
        crystal.LocalPosition = new(0, 0, -0.1f);
        if (isRandom) crystal.Add<ItemAnim>().SetColorScore_8(Chance.Below(8), ItemAnim.ScoreObjType.Gem, setColorDef: true);
        return crystal.Add<CrystalScrt>();
    }
}
