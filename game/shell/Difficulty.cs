/*
 * Pairs authored fields with getter-only properties, so other code can read what content set but
 * not reassign it.
 */
namespace WrackleGame;

/// <summary>A named set of run settings that the new-game menu offers.</summary>
public sealed class Difficulty : Asset
{
    [Authored] TermRef _name;
    [Authored] TermRef _description;
    [Authored] Sprite? _picture;
    [Authored] bool _isDefault;
    [Authored] RunSettings _runSettings = new();
    [Authored] bool _customizable;

    /// <summary>
    /// Hides the inherited Name: through a variable typed as Asset, that one is read instead of
    /// this term.
    /// </summary>
    public new TermRef Name => _name;
    public TermRef Description => _description;
    public Sprite? Picture => _picture;
    public bool Default => _isDefault;
    public RunSettings RunSettings => _runSettings;
    public bool Customizable => _customizable;
}
