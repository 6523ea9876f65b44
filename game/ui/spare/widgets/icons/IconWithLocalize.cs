namespace WrackleGame;

/// <summary>A picture beside a text of the game, which follows the language.</summary>
public sealed class IconWithLocalize : UiElement
{
    const string TERM_MissingTerm = "MissingTerm";

    [Authored] Image _icon = null!;
    [Authored] Label _localize = null!;

    // The key stands there as a picture.
    protected override void OnCreated() => _localize.Rewrite = TextManager.ReplaceVariablesWithEmptyString;

    public void Initialize(Sprite? sprite, TermRef term) =>
        (_icon.OverrideSprite, _localize.Term) = (sprite, term.IsEmpty ? new(TERM_MissingTerm) : term);
}
