using System.Threading;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quendrix.Engine;

/// <summary>The game in a window of the desktop.</summary>
sealed unsafe class WindowHost : Host
{
    const float ShareOfDisplay = 0.92f;

    /// <summary>Displays are wide, so a window that turns to landscape has room to grow.</summary>
    const float LandscapeGrowth = 1.3f;

    /// <summary>The one before is drawn while the window is hidden.</summary>
    const int FirstSeenFrame = 2;

    /// <summary>Until then the program has enough to do.</summary>
    const int FramesToFirstScreen = 90;

    const int IconSide = 128;

    readonly string? icon;
    readonly SDL_Window* window;
    readonly WindowSurface surface;
    readonly Renderer renderer = new();
    readonly WindowText text;
    readonly SpareMemory spareMemory = new();
    readonly FramePacer pacer = new(time => SDL_DelayNS((ulong)time.Ticks * 100));
    float aspect;
    /// <summary>The window's size before the picture was turned.</summary>
    (int Width, int Height)? uprightSize;
    /// <summary>The picture was turned, but not yet the window.</summary>
    bool isTurnDue;
    PictureFrame frame;
    int width, height;
    readonly Dictionary<uint, Action> notifications = [];
    bool isFullscreen, staysAwake, minimised, isShown, mustDraw = true;

    public WindowHost(HostOptions options)
    {
        NativeHeap.Limit();
        icon = options.Icon;
        SDL_SetHint(SDL_HINT_APP_NAME, options.Title);
        // Fingers arrive as touches only, the mouse as a mouse only.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        // A pen counts as the mouse. As a finger too, it would be two fingers at once, which zoom in place of painting.
        SDL_SetHint("SDL_PEN_TOUCH_EVENTS", "0");
        // A child that has clicked beside the window goes on playing at once: the click that brings the focus back counts.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new HostException("No display was found to open a window on; --headless plays without one.");
        ClickEchoes.LeaveOut();
        GlSurface.SetUp();
        bool isPlayed = options.Play is not null;
        float chosenAspect = isPlayed ? DisplayChoice.Upright : ChosenAspect();
        aspect = options.Aspect ?? chosenAspect;
        var (w, h) = SizeFor(aspect);
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        window = SDL_CreateWindow(options.Title, w, h, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        WindowSurface? gl = window is null ? null : GlSurface.TryCreate(window, vsync: true);
        if (gl is null)
        {
            if (window is not null) SDL_DestroyWindow(window);
            window = SDL_CreateWindow(options.Title, w, h, flags);
            if (window is null) throw new HostException("No window could be opened: " + SDL_GetError());
            gl = new MemorySurface(window);
        }
        surface = gl;
        SDL_SetWindowMinimumSize(window, 180, 180);
        text = new(window);
        if (options.Fullscreen || DisplayChoice.StartsFullscreen && !isPlayed) IsFullscreen = true;
        Measure();
        Screen.Turned += FollowShape;
        Engine.Capture.DrawOnCard = DrawOnCard;
    }

    /// <summary>Waits until it is closed. Without a display nothing happens.</summary>
    public static void ShowProblem(string title, string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, message, null);

    public override GraphicsCard GraphicsCard => surface.Card;

    public override int DisplayWidth
    {
        get
        {
            var mode = SDL_GetDesktopDisplayMode(SDL_GetDisplayForWindow(window));
            return mode is null ? 0 : (int)MathF.Round(mode->w * mode->pixel_density);
        }
    }

    public override float? TimeUpload(int side) => surface.TimeUpload(side);
    public override float? TimeCopy(int pictureWidth, int pictureHeight) => surface.TimeCopy(PartOf(pictureWidth, pictureHeight));

    public override bool IsFullscreen
    {
        get => isFullscreen;
        set => SDL_SetWindowFullscreen(window, isFullscreen = value);
    }

    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public override void OpenAddress(string address, Action<bool> done)
    {
        // On Linux SDL would only look for the same program, also in the current folder where PATH names that.
        if (!OperatingSystem.IsLinux()) done(SDL_OpenURL(address));
        else if (!AddressOpener.TryStart("xdg-open", address, done)) done(false);
    }

    public override bool HasFocus => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;

    public override bool RequestNotifications() => SdlNotifications.RequestPermission();

    public override uint ShowNotification(string title, string text, Action clicked)
    {
        uint number = SdlNotifications.Show(title, text, 0, 0, 0);
        if (number > 0) notifications[number] = clicked;
        return number;
    }

    public override void RemoveNotification(uint number)
    {
        notifications.Remove(number);
        SdlNotifications.Remove(number);
    }

    public override bool StaysAwake
    {
        get => staysAwake;
        set
        {
            staysAwake = value;
            if (value) SDL_DisableScreenSaver();
            else SDL_EnableScreenSaver();
        }
    }

    protected override void Frame()
    {
        Sound.IsReadingEvents = true;
        SDL_Event e;
        while (SDL_PollEvent(&e)) Take(e);
        Sound.IsReadingEvents = false;
        GameLoop.Step(pacer.Next(), Draw);
        text.Follow(ToWindow);
#if !COMPILED_AHEAD
        if (Clock.Frame == FramesToFirstScreen) FirstCalls.Prepare();
#endif
        if (Clock.Frame > FramesToFirstScreen) surface.Prepare();
        // Only now, since it may take a tenth of a second: the first picture comes before the first sound.
        if (Clock.Frame == FirstSeenFrame) Sound.OpenDevice();
    }

    public override void ReturnMemory() => spareMemory.ReturnSoon();

    protected override void Hide()
    {
        // The device is closed when all is saved: a sound system may hang.
        Sound.Mixer.IsHeld = true;
        SDL_HideWindow(window);
        // Some systems hide it with the next events.
        SDL_PumpEvents();
    }

    void Draw()
    {
        if (minimised) return;
        if (mustDraw) renderer.Forget();
        mustDraw = false;
        bool isNew = DrawPicture();
        if (isNew) surface.Present();
        if (Clock.Frame > FramesToFirstScreen) spareMemory.Watch(isNew, isNew && renderer.DrewAll, surface);
        if (isShown) return;
        // The window appears with its first picture, not empty before. What was drawn into the hidden window may be lost, so it is drawn again.
        isShown = mustDraw = true;
        ShowIcon();
        SDL_ShowWindow(window);
    }

    void ShowIcon()
    {
        // There the window has the icon of the program's file, which is drawn for each size.
        if (OperatingSystem.IsWindows()) return;
        if (icon is null || Assets.Picture(icon) is not { } picture || picture.ImageFor(IconSide / picture.Size.X) is not { } image) return;
        fixed (byte* rgba = Texture.Straight(image))
        {
            var pixels = SDL_CreateSurfaceFrom(image.Width, image.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)rgba, image.Width * 4);
            SDL_SetWindowIcon(window, pixels);
            SDL_DestroySurface(pixels);
        }
    }

    /// <summary>False when the window shows it already.</summary>
    bool DrawPicture()
    {
        var canvas = surface.Begin(width, height);
        canvas.ResetMatrix();
        canvas.Translate(frame.X, frame.Y);
        if (!renderer.Draw(canvas, frame.Width, frame.Height)) return false;
        canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(SKRect.Create(frame.X, frame.Y, frame.Width, frame.Height), SKClipOperation.Difference);
        canvas.Clear(BarColor.ToSkia());
        canvas.Restore();
        return true;
    }

    public override void Capture(string file)
    {
        renderer.Forget();
        DrawPicture();
        using var whole = surface.Snapshot();
        using var picture = whole.Subset(SKRectI.Create(frame.X, frame.Y, frame.Width, frame.Height));
        HeadlessHost.Save(picture, file);
        mustDraw = true;
    }

    /// <summary>Borrows the window's back buffer: for any other target a software driver would compile its programs anew.</summary>
    SKImage? DrawOnCard(int pictureWidth, int pictureHeight, Action<SKCanvas> draw)
    {
        if (surface is not GlSurface gl || minimised) return null;
        var canvas = gl.Begin(width, height);
        canvas.ResetMatrix();
        draw(canvas);
        mustDraw = true;
        return gl.CopyOnCard(PartOf(pictureWidth, pictureHeight));
    }

    SKRectI PartOf(int pictureWidth, int pictureHeight) => SKRectI.Create(Math.Min(pictureWidth, width), Math.Min(pictureHeight, height));

    void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                GameLoop.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                mustDraw = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                bool hasFocus = e.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED;
                if (!hasFocus) DeviceInput.PointerCancelled();
                GameLoop.TellFocus(hasFocus);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                SetMinimised(e.Type == SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
                TurnIfFree();
                break;
            case SDL_EventType.SDL_EVENT_NOTIFICATION_ACTION_INVOKED:
                ComeToFront();
                if (notifications.Remove(e.notification.which, out var clicked)) clicked();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN:
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                // The window manager may have done it by itself.
                isFullscreen = e.Type == SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN;
                TurnIfFree();
                break;
            default:
                TakeInput(e);
                break;
        }
    }

    void ComeToFront()
    {
        if (minimised) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    void SetMinimised(bool value)
    {
        if (minimised == value) return;
        minimised = value;
        // A button that is let go later isn't heard.
        if (minimised) DeviceInput.PointerCancelled();
        mustDraw = true;
        GameLoop.TellPause(value);
    }

    void TakeInput(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                DeviceInput.PointerMoved(ToScreen(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                TakeButton(e.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                DeviceInput.Wheel(e.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
            case SDL_EventType.SDL_EVENT_FINGER_UP:
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeFinger(e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                DeviceInput.TextTyped(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                DeviceInput.TextComposed(e.edit.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                if (e.key.key == SDL_Keycode.SDLK_F11 && !e.key.repeat) DisplayChoice.IsFullscreen = !IsFullscreen;
                else DeviceInput.KeyPressed(SDL_GetKeyName(e.key.key) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                DeviceInput.KeyReleased(SDL_GetKeyName(e.key.key) ?? "");
                break;
        }
    }

    void TakeButton(in SDL_MouseButtonEvent e)
    {
        var button = e.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => 0,
            SDLButton.SDL_BUTTON_RIGHT => 1,
            SDLButton.SDL_BUTTON_MIDDLE => 2,
            _ => -1,
        };
        if (button < 0) return;
        DeviceInput.PointerMoved(ToScreen(e.x, e.y));
        if (e.down) DeviceInput.PointerPressed(button);
        else DeviceInput.PointerReleased(button);
    }

    void TakeFinger(in SDL_TouchFingerEvent e)
    {
        var at = frame.ToScreen(e.x * width, e.y * height);
        var id = (long)e.fingerID;
        switch (e.type)
        {
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: DeviceInput.TouchBegan(id, at); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: DeviceInput.TouchMoved(id, at); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: DeviceInput.TouchCancelled(id, at); break;
            default: DeviceInput.TouchEnded(id, at); break;
        }
    }

    /// <summary>Events count in the window's own units, which on some displays are larger than a pixel.</summary>
    Vec2 ToScreen(float x, float y)
    {
        int w, h;
        SDL_GetWindowSize(window, &w, &h);
        return frame.ToScreen(x * width / Math.Max(1, w), y * height / Math.Max(1, h));
    }

    Vec2 ToWindow(Vec2 screen)
    {
        int w, h;
        SDL_GetWindowSize(window, &w, &h);
        return frame.FromScreen(screen) * new Vec2((float)w / width, (float)h / height);
    }

    void Measure()
    {
        int w, h;
        SDL_GetWindowSizeInPixels(window, &w, &h);
        (width, height) = (Math.Max(1, w), Math.Max(1, h));
        frame = PictureFrame.Fit(width, height, aspect);
        Screen.Shape(aspect, frame.Height / Screen.Height);
        mustDraw = true;
    }

    /// <summary>A free window takes the picture's new shape; one that fills the display does so when it is free again.</summary>
    void FollowShape()
    {
        aspect = Screen.Aspect;
        if (GameLoop.IsQuitting) return;
        isTurnDue = !isTurnDue;
        TurnIfFree();
        Measure();
    }

    void TurnIfFree()
    {
        const SDL_WindowFlags filling = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        if (!isTurnDue || minimised || (SDL_GetWindowFlags(window) & filling) != 0) return;
        isTurnDue = false;
        int w, h;
        SDL_GetWindowSize(window, &w, &h);
        var before = uprightSize;
        uprightSize = aspect > 1 ? (w, h) : null;
        int side = (int)(Math.Max(w, h) * (aspect > 1 ? LandscapeGrowth : 1));
        var turned = PictureFrame.Fit(side, side, aspect);
        ResizeAroundMiddle(before ?? (turned.Width, turned.Height));
    }

    /// <summary>Within the window's display, with its title bar.</summary>
    void ResizeAroundMiddle((int Width, int Height) size)
    {
        int x, y, w, h;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &w, &h);
        SDL_Rect usable;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &usable)) usable = new() { w = size.Width, h = size.Height };
        int top, left, bottom, right;
        if (SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right))
            usable = new() { x = usable.x + left, y = usable.y + top, w = usable.w - left - right, h = usable.h - top - bottom };
        float shrink = Math.Min(1, Math.Min((float)usable.w / size.Width, (float)usable.h / size.Height));
        int newWidth = (int)(size.Width * shrink), newHeight = (int)(size.Height * shrink);
        SDL_SetWindowSize(window, newWidth, newHeight);
        SDL_SetWindowPosition(window,
            Math.Clamp(x + (w - newWidth) / 2, usable.x, usable.x + usable.w - newWidth),
            Math.Clamp(y + (h - newHeight) / 2, usable.y, usable.y + usable.h - newHeight));
    }

    static float ChosenAspect()
    {
        SDL_Rect display;
        if (!SDL_GetDisplayBounds(SDL_GetPrimaryDisplay(), &display)) return DisplayChoice.Upright;
        DisplayChoice.ChooseFirst(display.w, display.h);
        return DisplayChoice.IsWide ? DisplayChoice.WideAspect(display.w, display.h) : DisplayChoice.Upright;
    }

    static (int Width, int Height) SizeFor(float aspect)
    {
        SDL_Rect usable;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &usable)) return ((int)(960 * aspect), 960);
        var fit = PictureFrame.Fit((int)(usable.w * ShareOfDisplay), (int)(usable.h * ShareOfDisplay), aspect);
        return (fit.Width, fit.Height);
    }

    protected override void Dispose(bool disposing)
    {
        Screen.Turned -= FollowShape;
        Engine.Capture.DrawOnCard = null;
        // All is saved. A program whose sound system hangs must not keep the next one from the data folder.
        using (new Timer(_ => Environment.Exit(1), null, LongestEnd, Timeout.Infinite)) Sound.CloseDevice();
        renderer.Forget();
        surface.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
