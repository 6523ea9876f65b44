using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Shows the scene's one tooltip at the pointer, and the bubble that tells why something can't be done. Covers the screen:
/// what it shows stays wholly within it.
/// </summary>
public sealed partial class TooltipPanel : UiElement
{
    const float ButtonHeight = 42, BottomBarHeight = 80;

    /// <summary>Seconds after which a text is read anew: a key may have changed what the button does.</summary>
    const float RefreshInterval = 0.2f;

    /// <summary>Pixels that a hand strays while it rests.</summary>
    const float RestingHand = 6;

    static readonly PerScene<TooltipPanel?> Current = new(() => null);

    [Authored] RectTransform _tooltipObject = null!;
    [Authored] Label _text = null!;
    [Authored] TooltipButtonTooltip _errorTooltip = null!;
    [Authored] Vector2 _offset = new(-12, -46);
    [Authored(Default = "tooltips")] TooltipBuilderProperties _tooltipBuilderProperties = null!;
    [Authored(Default = "ui")] UISettings _settings = null!;

    ITooltipProvider? _tooltipProvider;
    TooltipBuilder? _tooltipBuilder;
    Routine? _delay;
    double _refreshAt;
    /// <summary>On the screen, where the pointer rests on what the player has just used.</summary>
    Rect? _usedPlace;

    [OnlyAlive] public static TooltipPanel? Instance => Current.Value.OrNull();

    /// <summary>Whose tooltip is shown, or about to be.</summary>
    public static ITooltipProvider? Provider => Instance?._tooltipProvider;

    /// <summary>
    /// Who has pressed a button knows it, and looks at what has come of it, be it another button in the same place: nothing there
    /// speaks up before the pointer has left it.
    /// </summary>
    public static bool IsPointerOnUsed => Instance?._usedPlace?.Contains(WrackleInputManager.UIPosition) == true;

    /// <summary>Not by a finger, which presses to read.</summary>
    static bool HasMousePressed => EventSystem.Current is { WasUiPressed: true } && !WrackleInputManager.IsTouch;

    /// <summary>No mere sign.</summary>
    bool WasPressed => HasMousePressed && _tooltipProvider is UiElement { IsAlive: true } source
        && EventSystem.FindListener<IPointerClickHandler>(source.SceneObject).Exists();

    TooltipBuilder Builder => _tooltipBuilder ??= new(_tooltipBuilderProperties);

    public static void ShowTooltip(ITooltipProvider tooltipProvider, bool delayed) => Instance?.Show(tooltipProvider, delayed);

    /// <summary>Only when it is this provider's; without one, whoever's it is.</summary>
    public static void HideTooltip(ITooltipProvider? tooltipProvider = null)
    {
        if (Instance is not { } panel || tooltipProvider is not null && !ReferenceEquals(tooltipProvider, panel._tooltipProvider))
            return;
        panel.Hide();
        // The pointer may still rest on what is around it.
        if (tooltipProvider is UiElement { IsAlive: true, SceneObject.ActiveInHierarchy: true } left)
            left.Transform.Parent.OrNull()?.SceneObject.GetInParents<TooltipTriggerBase>().OrNull()?.SpeakAgain();
    }

    /// <summary>The owner is who may close it again.</summary>
    public static void DisplayErrorTooltip(object owner, Vector2 position, string error, bool isPointedAt = true)
    {
        HideTooltip();
        Instance?._errorTooltip.Display(error, owner, position, isPointedAt);
    }

    public static void DisplayErrorTooltip(object owner, Vector2 position, IReadOnlyList<TermRef> errors)
    {
        if (errors.Count == 0) return;
        HideTooltip();
        Instance?._errorTooltip.Display(errors, owner, position);
    }

    public static void CloseErrorTooltip(object owner) => Instance?._errorTooltip.Close(owner);

    /// <summary>The pointer has left the owner. A finger does so with every tap, and the bubble stays for its time.</summary>
    public static void LeaveErrorTooltip(object owner)
    {
        if (!WrackleInputManager.IsTouch) CloseErrorTooltip(owner);
    }

    /// <summary>The text as it would be shown.</summary>
    public static string? FormatTooltip(ITooltipProvider? tooltipProvider)
    {
        if (tooltipProvider is null || !TryGetTooltipBuilder(out var builder)) return null;
        builder.Clear();
        return tooltipProvider.GetTooltip(builder);
    }

    public static bool TryGetTooltipBuilder([NotNullWhen(true)] out TooltipBuilder? tooltipBuilder) =>
        (tooltipBuilder = Instance?.Builder) is not null;

    protected override void OnCreated()
    {
        _tooltipObject.SceneObject.SetActive(false);
        GameEventDispatcher.AddListener(GameEventType.PanelOpened, OnPanelOpened);
        if (Current.Value.Exists()) Debugger.Warning("There is already a tooltip panel in this scene.", this);
        else Current.Value = this;
    }

    protected override void OnFrame()
    {
        if (!IsPointerOnUsed) _usedPlace = null;
        if (WasPressed) HideUsed();
        // A window's cross has no tooltip, but may have lain over something that has one.
        else if (HasMousePressed && _tooltipProvider is null)
            _usedPlace ??= new Rect(WrackleInputManager.UIPosition, default).Grow(RestingHand);

        if (_tooltipProvider is IAlive { IsAlive: false }) Hide();
        else if (_tooltipProvider is null || !_tooltipObject.SceneObject.ActiveSelf) return;
        else if (Clock.UnscaledNow >= _refreshAt) Display(_tooltipProvider);
        else Place(_tooltipProvider);
    }

    // It may open right where the tooltip of its button lies. What it has selected itself is already its own.
    void OnPanelOpened(GameEvent? gameEvent)
    {
        var isItsOwn = gameEvent is PanelEvent { Panel: { IsAlive: true } panel } && _tooltipProvider is Component source
            && source.Transform.IsChildOf(panel.Transform);
        if (!isItsOwn) HideUsed();
    }

    void HideUsed()
    {
        if (_tooltipProvider is UiElement { IsAlive: true } used) _usedPlace = used.RectTransform.ScreenRect;
        Hide();
    }

    void Show(ITooltipProvider provider, bool delayed)
    {
        if (_isItemTooltipUp || HasSpeakerIn(provider)) return;
        _delay?.Stop();
        _tooltipProvider = provider;
        if (delayed && _settings.TooltipDelay > 0) _delay = StartRoutine(DisplayLater());
        else Display(provider);
    }

    /// <summary>A pointer enters a part and all that is around it, the innermost first: what lies nearest to it speaks.</summary>
    bool HasSpeakerIn(ITooltipProvider provider) =>
        provider is UiElement around && _tooltipProvider is UiElement { IsAlive: true } inner
            && inner.Transform != around.Transform && inner.Transform.IsChildOf(around.Transform)
            && !string.IsNullOrWhiteSpace(FormatTooltip(_tooltipProvider));

    IEnumerator DisplayLater()
    {
        yield return Wait.RealSeconds(_settings.TooltipDelay);
        if (_tooltipProvider is { } provider and not IAlive { IsAlive: false }) Display(provider);
    }

    void Hide()
    {
        _delay?.Stop();
        _tooltipProvider = null;
        _tooltipObject.SceneObject.SetActive(false);
    }

    void Display(ITooltipProvider provider)
    {
        _refreshAt = Clock.UnscaledNow + RefreshInterval;
        Builder.Clear();
        var text = provider.GetTooltip(Builder);
        _tooltipObject.SceneObject.SetActive(!string.IsNullOrWhiteSpace(text));
        if (string.IsNullOrWhiteSpace(text)) return;
        EventSystem.Current?.TellFingers();
        _text.Text = text;
        _text.Color = provider.GetColor(Builder);
        _tooltipObject.FitText();
        Place(provider);
    }

    // Below the pointer and its badge, or else above, so that the neighbours in a row of buttons stay in sight.
    void Place(ITooltipProvider provider)
    {
        var (point, offset, size) = (provider.GetPosition(), _offset, _tooltipObject.Size);
        if (!RectTransform.ScreenToLocal(point, out var place)) return;
        var height = place.Y - RectTransform.Rect.Min.Y;
        if (provider.StandsAbove || height + offset.Y - size.Y < BottomBarHeight)
            offset.Y = Math.Max(ButtonHeight / 2, BottomBarHeight - height) + size.Y;
        if (provider.StandsLeft) offset = new(offset.X - size.X, size.Y / 2);
        _tooltipObject.PlaceWithin(RectTransform, point, offset);
        // What it keeps clear of may have pushed it up to where the pointer is.
        if (offset.Y < 0 && _tooltipObject.ScreenRect.Contains(point))
            _tooltipObject.PlaceWithin(RectTransform, point, offset with { Y = ButtonHeight / 2 + size.Y });
    }
}
