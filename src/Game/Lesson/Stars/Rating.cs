using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>A row of stars to rate a lesson with. A tap fills them up to the one that was hit.</summary>
public sealed class Rating : QuendrixController
{
    const string ItemTemplate = "Prefabs/Common/RatingItem";
    const int Steps = 5;

    /// <summary>Taps in this part of the width, at the left end, are ignored.</summary>
    const float DeadZone = 0.01f;

    public Vec2 size;

    Sprite[] golden = [];
    float rating;

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register(ItemTemplate, () =>
    {
        var border = Sprite.Create("RatingItem", null, Assets.Picture("Textures/QuendrixStar_Outer"));
        Sprite.Create("empty", border.Object, Assets.Picture("Textures/QuendrixStar_Inner")).Object.LocalPosition = new(0, 0, -0.1f);
        Sprite.Create("gold", border.Object, Assets.Picture("Textures/QuendrixStar_Gold")).Object.LocalPosition = new(0, 0, -0.2f);
        return border.Object;
    });

    public static Rating Create(SceneObject? pTrfm, Vec2 size, Color borderColor, int itemsNum = Steps)
    {
        var row = new SceneObject("Rating", pTrfm).Add<Rating>();
        row.size = size;
        row.Object.Add<BoxCollider>().Size = size;
        row.golden = [.. Enumerable.Range(0, itemsNum).Select(i => row.AddStar(i, itemsNum, borderColor))];
        row.RatingValue = 0;
        return row;
    }

    /// <summary>From 0 to 1. The last star may be filled in part.</summary>
    public float RatingValue
    {
        get => rating;
        set
        {
            rating = Math.Clamp(value, 0, 1);
            for (int i = 0; i < golden.Length; i++)
            {
                float part = Math.Clamp(rating * golden.Length - i, 0, 1);
                golden[i].Enabled = part > TOLERANCE;
                golden[i].Clip = new(0, 0, part, 1);
            }
        }
    }

    Sprite AddStar(int place, int count, Color borderColor)
    {
        float step = size.X / count, side = Math.Min(step, 1.1f * size.Y);
        var star = Templates.Instantiate(ItemTemplate, Object)!;
        star.LocalPosition = new((place + 0.5f) * step - size.X / 2, 0, -0.1f);
        foreach (var layer in star.GetAllBelow<Sprite>()) layer.Size = new(side, side);
        star.Get<Sprite>()!.Color = borderColor;
        return star.Find("gold")!.Get<Sprite>()!;
    }

    protected override void OnMouseDownS()
    {
        float along = Object.ToLocal(Camera.Main.ToWorld(InputS.mousePosition)).X / size.X + 0.5f;
        if (along < DeadZone) return;
        RatingValue = MathF.Ceiling(along * Steps) / Steps;
        ButtonSounds.PlayPress();
    }
}
