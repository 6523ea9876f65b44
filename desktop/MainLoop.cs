using WrackleGame;

namespace WrackleDesktop;

/// <summary>Opens the window, turns the game frame by frame and closes everything again.</summary>
sealed class MainLoop(Options options)
{
    const long StartMemory = 200_000_000;

    readonly Agenda _agenda = new(options);

    public int Run()
    {
        // Nearly all that the start makes stays: collecting meanwhile would slow it by a third. The first loaded scene ends this.
        GC.TryStartNoGCRegion(StartMemory);
        var folders = Folders.Find(options.Data);
        (App.DataFolder, App.CacheFolder) = (folders.Data, folders.Cache);
        using var claim = new FolderClaim(App.DataFolder);
        App.IsDataFolderShared = claim.IsTaken && !_agenda.IsUnattended;
        var crashes = new CrashLog(folders.Logs, isSecondGame: claim.IsTaken)
        {
            ShowsMessageBox = !_agenda.IsUnattended && options.Report is null,
        };
        try
        {
            if (claim.IsHeld) SafeFile.RemoveLeftovers(App.DataFolder);
            // All this takes as long as the window, and neither needs the other.
            var content = Task.WhenAll(Task.Run(GameContent.Read), Task.Run(Fonts.Prepare));
            if (options.Window is (var width, var height))
                Display.Window = Display.Window with { Resolution = new(width, height, 0) };
            else WrackleGraphics.LoadWindow();
            using var window = new GameWindow(Display.Resolution, fitsMonitor: options.Window is null);
            Play(window, content);
            return ExitCode.Fine;
        }
        catch (RefusalException refusal)
        {
            if (refusal.ExitCode == ExitCode.NoWindow) crashes.Tell(refusal.Message);
            else Console.Error.WriteLine(refusal.Message);
            return refusal.ExitCode;
        }
        catch (Exception error)
        {
            crashes.Write(error);
            return ExitCode.Crashed;
        }
    }

    void Play(GameWindow window, Task content)
    {
        using var events = new WindowEvents(window, new DisplaySettings(window));
        var text = new TextInput(window);
        using var pointer = new PointerLook(window);
        using var signals = new EndSignals(window, End);
        ConnectSystem();

        using var painter = new FramePainter(window.Gl);
        Display.SuitedQuality = painter.SuitedQuality;
        WrackleGraphics.LoadPicture();
        Display.Quality = options.Quality ?? Display.Quality;
        Frame.Join(Stage.Drawing, window.ShowWaiting);
        // Nobody sees a hidden town, but behind its cover a load sends the icons.
        Frame.Join(Stage.Drawing, () => { if (!window.IsHidden || Screen.IsCovered) painter.Paint(); });
        using var sound = SoundOutput.Start();
        Frame.Join(Stage.Drawing, sound.Frame);
        if (options.Light is { } light) Daylight.Hold(light);
        // Every start brings other chances, but pictures taken unattended can be compared.
        if (!_agenda.IsUnattended) Dice.Shared.Shake();
        painter.Prepare();
        content.GetAwaiter().GetResult();
        LoadFirstScene();

        var report = options.Report is { } file ? new ReportFile(file) : null;
        var pace = new FramePace(window);
        var heap = new NativeHeap();
        _agenda.Begin();
        for (double seconds = 0; !App.QuitRequested; seconds = pace.Next(IsUnlimited()))
        {
            events.Take(waitMilliseconds: window.IsHidden ? 100 : 0);
            window.KeepAwake(Devices.AreInUse);
            if (window.IsHidden)
            {
                // The town stands still, but a save that was begun still reaches the disk.
                Frame.Run(0);
                continue;
            }
            text.Follow();
            pointer.Follow();
            Frame.Run((float)seconds);
            report?.Follow();
            heap.Follow(LoadingScreen.IsLoading);
            _agenda.Follow(seconds, window, painter);
            // Where the processor paints and can't keep up, its other cores finish the image while the next frame's rules run.
            if (painter.HasPainted) window.Show(mayWait: painter.IsSoftware && !pace.HasTimeToSpare);
        }
        End();
    }

    void End()
    {
        if (options.Window is null) WrackleGraphics.KeepSize();
        App.TellQuit();
    }

    static void ConnectSystem()
    {
        Keyboard.LayoutNames.Value = KeyNames.Of;
        TextEntry.HasScreenKeyboard.Value = SDL.SDL3.SDL_HasScreenKeyboardSupport();
        Clipboard.Read.Value = () => SDL.SDL3.SDL_GetClipboardText() ?? "";
        Clipboard.Write.Value = words => SDL.SDL3.SDL_SetClipboardText(words);
        App.OpenWebPage.Value = address => SDL.SDL3.SDL_OpenURL(address);
    }

    void LoadFirstScene()
    {
        if (options.Scene is { } wanted && !Assets.TryGet<Template>("scenes/" + wanted, out _))
            throw new RefusalException(ExitCode.WrongOptions,
                $"There is no scene '{wanted}'. There are {string.Join(", ", SceneNames())}.");
        // A scene that is opened by hand needs the player's settings too.
        if (options.Scene is not (null or "Start")) Assets.Get<Template>("application").Root.Instantiate();
        Scenes.Load(options.Scene ?? "Start");
        Icons.Paint();
    }

    static IEnumerable<string> SceneNames() =>
        Assets.All<Template>().Where(template => template.Name.StartsWith("scenes/", StringComparison.Ordinal))
            .Select(scene => scene.Name[7..]).Order();

    // Steps of a load follow each other at once. But nothing is gained by asking ever faster how far the icons are.
    bool IsUnlimited() => options.Stats || Screen.IsCovered && LoadingScreen.IsLoading && Icons.PaintingProgress is null;
}
