namespace Quendrix;

public partial class WheelAiming
{
    /// <summary>Nearer to the front than this part of the way to the next one, it is the chosen one.</summary>
    const float InFront = 1 / 3f;

    /// <summary>What is lost for each degree away from the front.</summary>
    const float SizeLoss = 1 / 240f, LightLoss = 1 / 400f;

    /// <summary>From here on things fade, so that nobody sees them change places at the very back.</summary>
    const float FadesFrom = 120;

    /// <summary>What is drawn in place of a text is hidden from here on, where the drum would show it edgeways.</summary>
    const float SeenUpTo = 75;

    /// <summary>A text that is narrowed to this part of its breadth is gone.</summary>
    const float GoneAt = 0.35f;

    static readonly Vec3 parked = new(0, 0, 1000);

    bool isFadeEffect;

    /// <summary>Called when a text comes to a place on the wheel, with the entry's index: to draw it in another way.</summary>
    public Action<IQenText, int>? OnShowLabel;

    /// <summary>When set, things further back are darker, and texts fade.</summary>
    public bool IsFadeEffect
    {
        set
        {
            isFadeEffect = value;
            RefreshItems();
        }
    }

    /// <summary>Redraws the entries; call it after changing <see cref="Labels"/>.</summary>
    public void RefreshItems()
    {
        if (Count == 0) return;
        for (int i = 0; i < points.Length; i++)
        {
            int place = NearestPlace(i);
            float away = place - front;
            // Each thing is there once, and so may leave places free. Texts come again.
            int entry = items.Length > 0 && 2 * Math.Abs(away) > Count ? -1 : Wrap(place, Count);
            if (items.Length > 0) ShowItem(points[i], entry, away);
            else ShowText(points[i], entry, away);
        }
    }

    /// <summary>As what a point of the ring stands there: the change to another entry happens at the very back.</summary>
    int NearestPlace(int point) => point + points.Length * (int)MathF.Round((front - point) / points.Length);

    void ShowItem(WheelPoint point, int entry, float away)
    {
        if (point.Entry != entry)
        {
            if (point.Entry >= 0 && items[point.Entry].Object is var old && old.Parent == point.Object) Put(old, Object, parked);
            if (entry >= 0) Put(items[entry].Object, point.Object, Vec3.Zero);
            point.Entry = entry;
        }
        if (entry < 0) return;
        float degrees = Math.Abs(away) * step;
        if (isFlat)
        {
            items[entry].Object.Rotation = Rotation.None;
            float scale = 1 - degrees * SizeLoss;
            items[entry].Object.LocalScale = new(scale, scale, 1);
        }
        if (isFadeEffect)
        {
            float light = 1 - degrees * LightLoss;
            items[entry].SetColorEffect(new(light, light, light, Math.Clamp((180 - degrees) / (180 - FadesFrom), 0, 1)));
        }
        if (Math.Abs(away) >= InFront) return;
        SelectedItemIndex = entry;
        OnSelectedItem?.Invoke(entry);
    }

    static void Put(SceneObject item, SceneObject on, Vec3 at)
    {
        item.SetParent(on, keepWorld: false);
        item.LocalPosition = at;
        item.LocalRotation = Rotation.None;
    }

    void ShowText(WheelPoint point, int entry, float away)
    {
        if (point.Entry != entry || point.Text.text != labels[entry])
        {
            point.Show(entry, labels[entry], pictures.ElementAtOrDefault(entry));
            OnShowLabel?.Invoke(point.Text, entry);
        }
        if (OnShowLabel is not null) point.Face.Active = Math.Abs(away) * step < SeenUpTo;
        bool isInFront = Math.Abs(away) < InFront;
        if (point.Button is { } button)
        {
            button.IsEnabled = isInFront;
            if (IsWheelDrag) button.ResetDown();
        }
        float scale = 1 + (isInFront ? zoom * (1 - Math.Abs(away) / InFront) : 0);
        point.Face.LocalScale = new(scale, scale, 1);
        // A text fades before the curve of the drum makes it too narrow to be read.
        float breadth = MathF.Cos(float.DegreesToRadians(away * step));
        point.SetColors(isInFront ? ColorUtils.quendrixColors[QuendrixColors.Red] : textColor,
            isFadeEffect ? Math.Clamp((breadth - GoneAt) / (1 - GoneAt), 0, 1) : 1);
        if (isInFront && SelectedItemIndex != entry) Choose(entry);
    }

    void Choose(int entry)
    {
        bool isFirst = SelectedItemIndex < 0;
        SelectedItemIndex = entry;
        if (isFirst) return;
        OnSelectedItem?.Invoke(entry);
        soundControl?.PlayNewAudioOnce(soundControl.toggling);
    }
}
