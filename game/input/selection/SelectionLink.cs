namespace WrackleGame;

/// <summary>
/// Ties a collider to the object that a click on it chooses, and tells that object when it is pointed at, chosen and let go.
/// </summary>
public sealed class SelectionLink : Component
{
    static readonly PerScene<List<SelectionLink>> All = new(() => []);

    [Authored] CursorState _defaultUnderCursorState = CursorState.Select;
    [Authored] bool _invokeOnShowTooltip;
    [Authored] ObjectType _type;
    [Authored] SceneObject? _objectToSelect;

    ISelectable[] _selectables = [];

    /// <summary>Every one alive, the oldest first.</summary>
    public static IReadOnlyList<SelectionLink> SelectionLinks => All.Value;

    /// <summary>While nobody listens to these three, the pointer only changes its picture.</summary>
    public Signal OnCursorEnter { get; } = new();
    public Signal OnCursorStay { get; } = new();
    public Signal OnCursorExit { get; } = new();

    public Signal OnShowTooltip { get; } = new();

    /// <summary>Hears whether to play the sound of a selection.</summary>
    public Signal<bool> OnSelected { get; } = new();
    public Signal OnDeselected { get; } = new();

    public ObjectType Type => _type;

    public SceneObject? ObjectToSelect => _objectToSelect;

    /// <summary>The pointer or the crosshair rests on it.</summary>
    public bool IsHovered { get; private set; }

    [OnlyAlive] public OutlineRendererComponent? OutlineRenderer => GetInParents<OutlineRendererComponent>();

    /// <summary>Near enough to the town to be chosen with a frame.</summary>
    public bool IsSelectable => WorldManager.IsInInteractionRadius(Transform.Position);

    public void SetObjectToSelect(SceneObject? objectToSelect, ObjectType objectType, bool changeInitialObject = false)
    {
        if (_objectToSelect.Exists() && !changeInitialObject) return;
        (_objectToSelect, _type) = (objectToSelect, objectType);
        CollectSelectables();
        Enabled = objectToSelect.Exists();
    }

    /// <summary>The last of that kind among the object's parts.</summary>
    public T? ReturnSelectable<T>() where T : class => _selectables.OfType<T>().LastOrDefault();

    /// <summary>Each frame while the pointer rests on it, and once when it has left.</summary>
    public void UpdateCursor(bool hasHit)
    {
        if (!hasHit && !IsHovered) return;
        var reaction = !hasHit ? OnCursorExit : IsHovered ? OnCursorStay : OnCursorEnter;
        IsHovered = hasHit;
        if (reaction.Count > 0) reaction.Raise();
        else CursorManager.SetCursorState(_defaultUnderCursorState);
    }

    /// <summary>False when it has nothing to say.</summary>
    public bool ShowTooltip()
    {
        if (_invokeOnShowTooltip) OnShowTooltip.Raise();
        return _invokeOnShowTooltip;
    }

    public void Select(bool playSelectionSound) => OnSelected.Raise(playSelectionSound);

    public void Deselect() => OnDeselected.Raise();

    protected override void OnCreated()
    {
        All.Value.Add(this);
        CollectSelectables();
        if (!_objectToSelect.Exists()) Enabled = false;
    }

    protected override void OnDestroyed()
    {
        Selector.Deselect(this);
        All.Value.Remove(this);
    }

    void CollectSelectables() =>
        _selectables = _objectToSelect.Exists() ? [.. _objectToSelect.GetAllInChildren<ISelectable>(includeInactive: true)] : [];
}
