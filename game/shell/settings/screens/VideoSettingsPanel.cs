/*
 * Applies window and picture settings at once, but keeps them in three ways. Window changes go
 * through Try, which asks and either saves or restores the old window. Quality, frame cap and
 * render scale go through SetPicture, which marks them for SavePicture once the pointer is
 * released or the page closes. Interface scale and vertical sync belong to the player data and
 * raise Changed instead. ShowWindow refills the window's dropdowns from the display's real state,
 * also when it changes from outside.
 */
namespace WrackleGame;

/// <summary>
/// The window and its picture. Whoever can't see anything after a change of the window only has to wait: unanswered, the question
/// brings the old one back.
/// </summary>
public sealed class VideoSettingsPanel : SettingsPanel
{
    [Authored] Dropdown _fullScreenModesDropdown = null!;
    [Authored] Dropdown _resolutionDropDown = null!;
    [Authored] Dropdown _monitorDropdown = null!;
    [Authored] Dropdown _graphicsQualityDropdown = null!;
    [Authored] Dropdown _frameRateDropdown = null!;
    [Authored] Slider _renderScaleSlider = null!;
    [Authored] Slider _uiSlider = null!;
    [Authored] Toggle _vSyncToggle = null!;
    [Authored] TermRef _unlimitedFrameRate;
    [Authored] DialogProperties _revertChangesDialogProperties = null!;

    /// <summary>
    /// Runs parallel to the options of the resolution dropdown: the handler looks up the chosen
    /// index here, so both must be refilled together, as ShowWindow does.
    /// </summary>
    readonly List<DisplayMode> _resolutions = [];
    GraphicsPlayerData _graphicsPlayerData = new();
    bool _isPictureUnsaved;

    public override void Load(Settings settings)
    {
        _graphicsPlayerData = settings.GraphicsPlayerData;
        ShowWindow();
        // The enum's number serves as the option's position, here and for the window mode, so the
        // options must stand in the order of the enum.
        _graphicsQualityDropdown.SetValueWithoutNotify((int)Display.Quality);
        _frameRateDropdown.ClearOptions();
        _frameRateDropdown.AddOptions(
            WrackleGraphics.FrameRates.Select(rate => rate > 0 ? new DropdownOption($"{rate}") : new(_unlimitedFrameRate)));
        // The options were made from this same list, so a position in it is a position in the
        // dropdown.
        _frameRateDropdown.SetValueWithoutNotify(WrackleGraphics.FrameRates.IndexOf(Display.FrameCap));
        _renderScaleSlider.SetValueWithoutNotify(Display.RenderScale * 100);
        _uiSlider.SetValueWithoutNotify(_graphicsPlayerData.UIScale * 100);
        _vSyncToggle.SetIsOnWithoutNotify(_graphicsPlayerData.VSync);
    }

    protected override void Reset()
    {
        (_graphicsPlayerData.UIScale, _graphicsPlayerData.VSync) = (1, true);
        // Load will set the slider to the new scale, and OnLateFrame then finds no difference to
        // report, so the event has to be sent here.
        SettingsEvent.DispatchUIScaleChangedEvent(1);
        WrackleGraphics.ResetPicture();
        WrackleGraphics.Save();
    }

    protected override void OnCreated()
    {
        // Another mode may need another size, so Suited chooses one. The next two handlers change
        // just the size or just the monitor.
        _fullScreenModesDropdown.ValueChanged.Add(mode => Try(Suited((WindowMode)mode)));
        _resolutionDropDown.ValueChanged.Add(index => Try(new(Display.Mode, _resolutions[index], Display.Monitor)));
        _monitorDropdown.ValueChanged.Add(monitor => Try(Display.Window with { Monitor = monitor }));
        _graphicsQualityDropdown.ValueChanged.Add(quality => SetPicture(() => Display.Quality = (Quality)quality));
        _frameRateDropdown.ValueChanged.Add(index => SetPicture(() => Display.FrameCap = WrackleGraphics.FrameRates[index]));
        _renderScaleSlider.ValueChanged.Add(value => SetPicture(() => Display.RenderScale = value / 100));
        Follow(_vSyncToggle, isOn => _graphicsPlayerData.VSync = isOn);
    }

    protected override void OnLateFrame()
    {
        // While a slider is held, each frame would write a file, and the interface would grow away from under the pointer.
        if (Devices.IsPointerHeld) return;
        SavePicture();
        // The interface slider has no handler; it is compared here once the pointer is up. At 125
        // the scale becomes 1.25, is stored and announced, and the next frame finds it equal and
        // stops.
        var scale = _uiSlider.Value / 100;
        if (scale == _graphicsPlayerData.UIScale) return;
        _graphicsPlayerData.UIScale = scale;
        SettingsEvent.DispatchUIScaleChangedEvent(scale);
        Changed.Raise();
    }

    // The player may pull at the window while the page is open.
    protected override void OnEnabled() => Display.Changed.Value.Add(ShowWindow);

    protected override void OnDisabled()
    {
        Display.Changed.Value.Remove(ShowWindow);
        // No late frame comes after the page is closed, so a change still waiting is saved now.
        SavePicture();
    }

    void SetPicture(Action set)
    {
        set();
        _isPictureUnsaved = true;
    }

    void SavePicture()
    {
        if (!_isPictureUnsaved) return;
        _isPictureUnsaved = false;
        WrackleGraphics.Save();
    }

    // All of the monitor, or a window that leaves some of it free.
    static WindowChoice Suited(WindowMode mode)
    {
        // A window takes the second size on the list. With fewer than two, ElementAtOrDefault
        // gives the default value, and the present resolution is kept.
        var size = mode == WindowMode.Windowed ? WrackleGraphics.ResolutionsFor(mode).ElementAtOrDefault(1) : Display.Native;
        return new(mode, size == default ? Display.Resolution : size, Display.Monitor);
    }

    void Try(WindowChoice wanted)
    {
        // Must be read before the new choice is set, since it is what a refusal brings back.
        var before = Display.Window;
        Display.Window = wanted;
        ShowWindow();
        PopUpDialog.Instance?.TryOpenPopUpDialog(_revertChangesDialogProperties, answered: keeps =>
        {
            if (keeps) WrackleGraphics.Save();
            else Display.Window = before;
            // After a refusal the dropdowns still show the window that was tried, so they are
            // filled again.
            ShowWindow();
        });
    }

    void ShowWindow()
    {
        _fullScreenModesDropdown.SetValueWithoutNotify((int)Display.Mode);
        Fill(_monitorDropdown, Display.Monitors, Display.Monitor);

        var isFullScreen = Display.Mode == WindowMode.FullScreen;
        _resolutions.Clear();
        _resolutions.AddRange(WrackleGraphics.ResolutionsFor(Display.Mode));
        // In full screen the refresh rate counts, so the whole mode must match; otherwise the size
        // is enough. If nothing matches, IndexOf and FindIndex give -1, and the present size is
        // put in at 0 and shown there.
        var shown = isFullScreen
            ? _resolutions.IndexOf(Display.Resolution)
            : _resolutions.FindIndex(Display.Resolution.HasSizeOf);
        // The player pulled the window to a size of its own.
        if (shown < 0) _resolutions.Insert(shown = 0, Display.Resolution);
        Fill(_resolutionDropDown,
            _resolutions.Select(mode => isFullScreen && mode.Rate > 0
                ? $"{mode.Width} x {mode.Height}, {mode.Rate} Hz"
                : $"{mode.Width} x {mode.Height}"), shown);
        // Without borders the window takes the monitor's native size, so there is no size to
        // choose.
        _resolutionDropDown.Interactable = Display.Mode != WindowMode.Borderless;
    }

    static void Fill(Dropdown dropdown, IEnumerable<string> options, int shown)
    {
        // AddOptions adds to what is there, so the old options go first. The silent set keeps a
        // refill from calling Try.
        dropdown.ClearOptions();
        dropdown.AddOptions(options);
        dropdown.SetValueWithoutNotify(shown);
    }
}
