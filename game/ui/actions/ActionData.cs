namespace WrackleGame;

/// <summary>One look of an action that has several, such as "switch on" and "switch off".</summary>
public struct ActionData
{
    [Authored] Sprite? _icon;
    [Authored] TermRef _label;
    [Authored] TermRef _description;

    public readonly Sprite? Icon => _icon;
    public readonly TermRef Label => _label;
    public readonly TermRef Description => _description;
}
