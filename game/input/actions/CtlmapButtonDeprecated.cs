namespace WrackleGame;

/// <summary>A button that an input action presses too, with the picture of that key or button on it.</summary>
public class CtlmapButtonDeprecated : CustomButton
{
    [Authored] CtlmapAction _action = new();
    [Authored] Image? _actionImage;
    [Authored] CtlmapGlyphProvider? _joysticks;
    /// <summary>In place of its own while the picture shows.</summary>
    [Authored] ColorBlock? _glyphColors;
    /// <summary>Tells its animator whether its action works on the device in use.</summary>
    [Authored] bool _setInteractableParameter;
    [Authored] string _interactableParameter = "IsInteractable";

    ColorBlock _defaultColors = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _defaultColors = Colors;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        OnActiveInputUpdated(null);
        // The press that brought it up is not meant for it.
        _action.ActivateWait(CtlmapComponent.Wait.None);
    }

    // The animator may have been created after the button was enabled.
    protected override void OnStarted() => TellAnimator();

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        _action.Disable();
        base.OnDisabled();
    }

    protected override void OnLateFrame()
    {
        if (CtlmapComponent.AreInteractable && _action.GetButtonDown() && CtlmapComponent.HasPriority(_action)) Click();
    }

    void TellAnimator()
    {
        if (_setInteractableParameter)
            Get<Animator>()?.SetBool(_interactableParameter, WrackleInputManager.HasActiveInput(_action.ActiveFlags));
    }

    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        _action.Disable();
        var isUsed = WrackleInputManager.HasActiveInput(_action.ActiveFlags);
        if (isUsed) _action.Enable();
        TellAnimator();
        if (!_actionImage.Exists()) return;
        Sprite? glyph = null;
        var isShown = isUsed && _joysticks is not null
            && _joysticks.TryGetActiveControllerActionNameAndIcon(out _, out glyph, _action.ActionId);
        _actionImage.OverrideSprite = glyph;
        _actionImage.SceneObject.SetActive(isShown);
        if (_glyphColors is { } colors) Colors = isShown ? colors : _defaultColors;
    }
}
