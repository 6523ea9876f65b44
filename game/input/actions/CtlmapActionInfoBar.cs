namespace WrackleGame;

/// <summary>
/// The row of hints that says which button does what just now. Owners add their actions for good, or under a context: then only
/// the most important context that can be seen shows its own, and of equals the latest.
/// </summary>
public sealed class CtlmapActionInfoBar : UiElement
{
    sealed class Entry(object context, int priority)
    {
        readonly SceneObject? _contextObject = context switch
        {
            SceneObject own => own,
            Component part => part.SceneObject,
            _ => null,
        };

        public readonly List<ICtlmapAction> Actions = [];
        public object Context => context;
        public int Priority => priority;
        public bool IsEnabled;

        /// <summary>Counts up with every change, for the bars that show another one's hints.</summary>
        public int Changes;

        public bool IsVisible =>
            IsEnabled && (_contextObject is not { } || _contextObject is { IsAlive: true, ActiveInHierarchy: true });

        public void Enable(bool enable)
        {
            if (IsEnabled == enable) return;
            IsEnabled = enable;
            foreach (var action in Actions)
            {
                if (enable) action.Enable();
                else action.Disable();
            }
        }
    }

    static readonly PerScene<CtlmapActionInfoBar?> Main = new(() => null);

    [Authored] int _maximumPriority = 10;
    [Authored] CtlmapActionInfoBarAction _action = null!;
    [Authored] CtlmapGlyphProvider _ctlmapJoysticks = null!;

    readonly List<CtlmapActionInfoBarAction> _hints = [];
    readonly List<ICtlmapAction> _defaultActions = [];

    /// <summary>By ascending priority, and of equal ones the latest last.</summary>
    readonly List<Entry> _entries = [];
    (Entry? Entry, int? Changes) _shown;
    bool _updateActions = true;

    /// <summary>The one of the whole screen.</summary>
    [OnlyAlive] public static CtlmapActionInfoBar? Instance => Main.Value.OrNull();

    public bool IsEmpty { get; private set; } = true;

    public static void Add(CtlmapActionInfoBarContext? context, ICtlmapAction action)
    {
        if (context.Exists()) context.AddActions(action);
        else Instance?.AddActions(action);
    }

    public static void Remove(CtlmapActionInfoBarContext? context, ICtlmapAction action)
    {
        if (context.Exists()) context.RemoveActions(action);
        else Instance?.RemoveActions(action);
    }

    public void AddActions(params ReadOnlySpan<ICtlmapAction> actions)
    {
        foreach (var action in actions) _updateActions |= _defaultActions.AddUnique(action);
    }

    public void RemoveActions(params ReadOnlySpan<ICtlmapAction> actions)
    {
        foreach (var action in actions) _updateActions |= _defaultActions.Remove(action);
    }

    public void AddActionToContext(object context, params ReadOnlySpan<ICtlmapAction> actions) =>
        AddContextActions(context, 0, actions);

    public void AddContextActions(object context, int priority, params ReadOnlySpan<ICtlmapAction> actions)
    {
        var entry = Find(context) ?? new Entry(context, Math.Clamp(priority, 0, _maximumPriority));
        foreach (var action in actions)
            if (entry.Actions.AddUnique(action) && entry.IsEnabled) action.Enable();
        _entries.Remove(entry);
        var at = _entries.FindIndex(other => other.Priority > entry.Priority);
        _entries.Insert(at < 0 ? _entries.Count : at, entry);
        entry.Enable(true);
        entry.Changes++;
        _updateActions = true;
    }

    public void RemoveActionsFromContext(object context, params ReadOnlySpan<ICtlmapAction> actions)
    {
        if (Find(context) is not { } entry) return;
        var isChanged = false;
        foreach (var action in actions)
        {
            if (!entry.Actions.Remove(action)) continue;
            isChanged = true;
            if (entry.IsEnabled) action.Disable();
        }
        if (!isChanged) return;
        if (entry.Actions.Count == 0) entry.Enable(false);
        entry.Changes++;
        _updateActions = true;
    }

    public void DisableContext(object context)
    {
        Find(context)?.Enable(false);
        _updateActions = true;
    }

    protected override void OnCreated()
    {
        if (!Instance.Exists()) Main.Value = this;
        _action.SceneObject.SetActive(false);
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, MarkDirty);
        InputRemapper.Current.Changed.Add(MarkDirty);
    }

    protected override void OnDestroyed()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, MarkDirty);
        InputRemapper.Current.Changed.Remove(MarkDirty);
    }

    protected override void OnLateFrame()
    {
        // The chart has a bar of its own, but what is open or in hand counts on every screen.
        var visible = VisibleEntry ?? Instance?.VisibleEntry;
        if (!_updateActions && (visible, visible?.Changes) == _shown) return;
        _shown = (visible, visible?.Changes);
        _updateActions = false;
        Rebuild();
    }

    Entry? VisibleEntry => _entries.FindLast(static entry => entry.IsVisible);

    void MarkDirty() => _updateActions = true;

    void MarkDirty(GameEvent? gameEvent) => MarkDirty();

    Entry? Find(object context) => _entries.Find(entry => entry.Context == context);

    void Rebuild()
    {
        var used = 0;
        foreach (var action in (_shown.Entry?.Actions ?? _defaultActions).OrderBy(static action => action.SortingOrder))
            if (!WrackleInputManager.IsTouch && action.VisibleInCtlmapActionInfoBar() && TryShow(action, used)) used++;
        for (var i = used; i < _hints.Count; i++) _hints[i].SceneObject.SetActive(false);
        IsEmpty = used == 0;
    }

    bool TryShow(ICtlmapAction action, int index)
    {
        var hasGlyph = _ctlmapJoysticks.TryGetActiveControllerActionNameAndIcon(out _, out var glyph, action.ActionId);
        if (!WrackleInputManager.TryActiveControllerActionKeyCode(action.ActionId, out var key) && !hasGlyph) return false;
        if (index == _hints.Count) _hints.Add(_action.Instantiate(Transform));
        if (hasGlyph) _hints[index].Initialize(glyph!, action.Description, action.Prefix);
        else _hints[index].Initialize(key, action.Description, action.Prefix);
        return true;
    }
}
