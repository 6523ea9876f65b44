namespace Keel;

/// <summary>
/// Something a player does with keys and buttons. Its number is fixed for good: code, content and stored bindings refer to it.
/// </summary>
public sealed class InputAction : Asset
{
    [Authored] int _id;
    [Authored] TermRef _title;
    [Authored] TermRef _negativeTitle;
    [Authored] TermRef _heading;
    [Authored] TermRef _task;
    [Authored] string[] _categories = [];
    [Authored] bool _isShared;
    [Authored] InputAction? _onGamepad;
    [Authored] InputBinding[] _bindings = [];

    public int Id => _id;

    /// <summary>Empty for what a player can't change.</summary>
    public TermRef Title => _title;

    /// <summary>For an axis that is pushed back by other keys.</summary>
    public TermRef NegativeTitle => _negativeTitle;

    /// <summary>Stands above this action and those that follow it where players choose their keys.</summary>
    public TermRef Heading => _heading;

    /// <summary>What its button does that a player can't change. Empty for what may share its button.</summary>
    public TermRef Task => _task;

    /// <summary>Actions that have one in common listen at the same time; those without any listen always.</summary>
    public IReadOnlyList<string> Categories => _categories;

    /// <summary>Held while something else is done, or dragged where another is clicked: it may share its button.</summary>
    public bool IsShared => _isShared;

    /// <summary>Does the same with a gamepad, whose button for it can't be changed.</summary>
    public InputAction? OnGamepad => _onGamepad;

    public IReadOnlyList<InputBinding> DefaultBindings => _bindings;

    public bool ListensWith(InputAction other) =>
        _categories.Length == 0 || other._categories.Length == 0 || _categories.Intersect(other._categories).Any();

    protected internal override void OnLoaded() => InputPlayer.First.Add(this);

    protected internal override void OnUnloaded() => InputPlayer.First.Remove(this);
}
