namespace WrackleGame;

/// <summary>An action with fixed words and one picture for each state.</summary>
public abstract class SimpleAction : ActionBase
{
    [Authored] TermRef _label;
    [Authored] TermRef _description;
    [Authored] Sprite? _interactableSprite;
    [Authored] Sprite? _nonInteractableSprite;

    public override Sprite? GetIcon() => IsInteractable ? _interactableSprite : _nonInteractableSprite ?? _interactableSprite;

    public override TermRef GetLabel() => _label;

    public override TermRef GetDescription() => _description;
}
