namespace Quendrix;

/// <summary>
/// A ring on a button: it counts the seconds until the button works again, or shows a progress. As a periscope it has no
/// ring: it shows the time as text and looks to and fro.
/// </summary>
public class CircleTimerScript : Behaviour
{
    const string UsualColor = "e06934ff";

    /// <summary>Rings are drawn on a square of this many units, whatever their size on the screen.</summary>
    const float Square = 256;

    const float CountdownMaxShift = 16, CountdownMinShift = 30, SwingSpeed = 20, SwingAngle = 40, LongestArc = 0.6f;

    MeshVisual? ring;
    (float Outer, float Inner) edges;
    IQenText? textMesh;
    Color color = Color.Parse(UsualColor);
    float scale = 1, maxShift = CountdownMaxShift, minShift = 35;
    bool isPeriscope, isPaused, sectorShrinks;

    double length;
    string startText = "";
    float redThreshold;
    float? progress;
    float sectorStart = 90;
    float swing, swingSign = 1;
    QuendrixController.ButtonTypes typeOnEnd = QuendrixController.ButtonTypes.NoIcon;
    Action? ended;

    public bool IsTimerRun { get; private set; }

    /// <summary>Seconds that are left.</summary>
    public double GetCurrentTime { get; private set; }

    /// <summary>The time left as "mm:ss".</summary>
    public string sTime => AsText((int)GetCurrentTime);

    ButtonS_UI? Button => Object.Get<ButtonS_UI>() ?? Object.Parent?.Get<ButtonS_UI>();

    /// <summary>The shifts say how far the ring's outer and inner edge lie within the square, in its 256ths.</summary>
    public void SetShowMode(bool isShowAsPeriscop, bool isShowText, float parentScale = 1, float radiusMaxShift = CountdownMaxShift,
        Color color = default, float radiusMinShift = 35)
    {
        (isPeriscope, scale, maxShift, minShift) = (isShowAsPeriscop, parentScale, radiusMaxShift, radiusMinShift);
        this.color = color == default ? Color.Parse(UsualColor) : color;
        if (isShowText) textMesh ??= CreateText();
        else textMesh?.gameObj.Destroy();
        if (!isShowText) textMesh = null;
        progress = null;
    }

    /// <summary>Disables the button for the given seconds. 0 ends the timer at once; a negative value only enables the button.</summary>
    public CircleTimerScript SetCircleTimer(int timeSec, bool isDoBtnPingPong = false,
        QuendrixController.ButtonTypes setBtnTypeOnEnd = QuendrixController.ButtonTypes.NoIcon)
    {
        if (!isDoBtnPingPong || timeSec < 0) Button?.StopPingPong();
        if (timeSec < 0)
        {
            timStop();
            Reset();
            Lock(false);
            return this;
        }
        typeOnEnd = setBtnTypeOnEnd;
        if (timeSec == 0)
        {
            End();
            if (isDoBtnPingPong) Button?.DoPingPong(1, -1, true);
            return this;
        }
        length = timeSec;
        timDisable();
        timStart();
        return this;
    }

    /// <summary>Counts down without changing the button before the end.</summary>
    public CircleTimerScript SetTimerDone(int timeSec)
    {
        if (timeSec < 1)
        {
            End();
            return this;
        }
        length = timeSec;
        Reset();
        timStart();
        return this;
    }

    public void SetStartTime(int timeStartSec, float RedThreshold, string timerColor = "") =>
        SetStartTime(AsText(timeStartSec), RedThreshold, timerColor);

    /// <summary>Sets the time as "mm:ss". The text turns red in the last seconds.</summary>
    public void SetStartTime(string timeStart, float RedThreshold, string timerColor = "")
    {
        startText = timeStart;
        redThreshold = RedThreshold;
        var parts = timeStart.Split(':');
        length = parts.Length == 2 && int.TryParse(parts[0], out var minutes) && int.TryParse(parts[1], out var seconds) ? minutes * 60 + seconds : 0;
        Reset();
        if (textMesh is not null) textMesh.color = timerColor == "" ? new(0, 1, 0) : ColorUtils.HexToColor(timerColor);
    }

    /// <summary>Fills the ring from 0 to 100; other values empty it. As a sector it shows a rotating arc for loading.</summary>
    public void UpdateProgress(float progress, bool isSector = false)
    {
        if (progress == this.progress) return;
        var before = this.progress ?? 0;
        this.progress = progress;
        if (isSector) DrawSector(progress / 100, Math.Max(0, progress - before) / 100);
        else Draw(progress is >= 0 and <= 100 ? progress / 100 : 0, maxShift, minShift);
    }

    /// <summary>The arc grows in one round and shrinks in the next, while its head runs on evenly.</summary>
    void DrawSector(float share, float more)
    {
        Draw(0.02f + LongestArc * (sectorShrinks ? 1 - share : share), maxShift, minShift);
        sectorStart -= 360 * more * (sectorShrinks ? 1 + LongestArc : 1);
        ring!.FillStart = sectorStart;
        if (share >= 1) sectorShrinks = !sectorShrinks;
    }

    public void UpdateSector(float progress) => UpdateProgress(progress, isSector: true);

    /// <summary>Called at the next end of this timer, and once only.</summary>
    public void OnEndTimer(Action callback) => ended += callback;

    public void timStart() => (IsTimerRun, isPaused) = (true, false);

    /// <summary>Stops the timer without raising its end event.</summary>
    public void timStop()
    {
        (IsTimerRun, isPaused) = (false, false);
        swing = 0;
    }

    public bool timPaused
    {
        get => isPaused;
        set
        {
            if (IsTimerRun && isPaused && !value && GetCurrentTime < length) Lock(true);
            isPaused = value;
        }
    }

    /// <summary>Resets the timer and disables the button.</summary>
    public void timDisable()
    {
        IsTimerRun = false;
        Reset();
        Lock(true);
    }

    protected override void OnFrame()
    {
        if (!IsTimerRun) return;
        if (!isPaused && GetCurrentTime > 0)
        {
            GetCurrentTime = Math.Max(0, GetCurrentTime - Clock.Delta);
            ShowTime();
        }
        if (isPeriscope) Swing();
        else if (GetCurrentTime <= 0) End();
    }

    void ShowTime()
    {
        if (!isPeriscope) Draw((float)(1 - GetCurrentTime / length), CountdownMaxShift, CountdownMinShift);
        if (textMesh is null) return;
        textMesh.text = AsText((int)GetCurrentTime);
        textMesh.color = GetCurrentTime <= redThreshold ? new(1, 0, 0) : isPeriscope ? new(0, 1, 0) : Color.White;
    }

    void Swing()
    {
        swing += SwingSpeed * Clock.Delta * swingSign;
        if (Math.Abs(swing) > SwingAngle) swingSign = -MathF.Sign(swing);
        Object.EulerAngles = new(0, swing, 0);
    }

    void End()
    {
        Reset();
        IsTimerRun = false;
        Lock(false);
        if (typeOnEnd != QuendrixController.ButtonTypes.NoIcon && Button is { } button) button.ButtonType = typeOnEnd;
        // A listener may start the next countdown.
        var heard = ended;
        ended = null;
        heard?.Invoke();
    }

    void Reset()
    {
        GetCurrentTime = length;
        if (textMesh is not null) textMesh.text = startText;
        if (ring) ring.Fill = 0;
    }

    void Lock(bool locked)
    {
        if (isPeriscope) return;
        if (ring) ring.Enabled = locked;
        Button?.EnableButtonUI(!locked);
    }

    void Draw(float fill, float outer, float inner)
    {
        ring ??= CreateRing();
        if (edges != (outer, inner)) ring.Mesh = Mesh.Ring(Square / 2 - outer, Square / 2 - inner);
        edges = (outer, inner);
        ring.Color = color;
        ring.FillStart = 90;
        ring.Fill = fill;
        ring.Enabled = true;
    }

    MeshVisual CreateRing()
    {
        var ring = MeshVisual.Create("CircleTimer", Object, Mesh.Ring(1, 0));
        var size = Object.Get<Sprite>()?.ShownSize.Y ?? 1.1f * (Object.Get<BoxCollider>() ?? Object.Parent?.Get<BoxCollider>())?.Size.Y ?? 1.1f;
        var unit = 1.05f * (size * scale + 6) / Square;
        ring.Object.LocalScale = new(unit, unit, 1);
        ring.Object.LocalPosition = new(0, 0, -0.5f);
        return ring;
    }

    IQenText CreateText()
    {
        var text = UTextCreate.CreateUiTextGO(Object, "letterMesh");
        text.gameObj.LocalPosition = new(0, 0, -4);
        text.SetOutline(QuendrixController.defaultBlackColor);
        text.Init((Object.Get<Sprite>()?.ShownSize ?? new(100, 40)) * 0.95f, 18, 34, Color.White, startText,
            TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        return text;
    }

    static string AsText(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";
}
