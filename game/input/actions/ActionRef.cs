namespace WrackleGame;

/// <summary>An input action, which content gives by its name and code by its number.</summary>
public struct ActionRef
{
    [Authored] InputAction? _action;
    readonly int? _id;

    ActionRef(int id) => _id = id;

    /// <summary>-1 for none.</summary>
    public readonly int Id => _action?.Id ?? _id ?? UIInteractable.NoAction;

    public static implicit operator ActionRef(int id) => new(id);

    public static implicit operator int(ActionRef action) => action.Id;
}
