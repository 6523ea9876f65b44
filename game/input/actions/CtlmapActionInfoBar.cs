/*
 * Collects the actions on offer and shows them as a row of hints. Default actions lie in a
 * per-scene list that can be filled before the bar exists; those of a context lie in an entry of
 * the bar, which enables and disables them along with itself. Each late frame gathers the visible
 * actions of the winning source and rebuilds the row only when that list differs from the one on
 * show or something has marked it dirty, so callers add and remove actions without asking for a
 * redraw.
 */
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

        /// <summary>
        /// A destroyed object makes the entry invisible, while a context that never had one is
        /// visible whenever it is enabled.
        /// </summary>
        public bool IsVisible =>
            IsEnabled && (_contextObject is not { } || _contextObject is { IsAlive: true, ActiveInHierarchy: true });

        /// <summary>
        /// Acts only on a change, so enabling twice doesn't enable the actions twice. An entry that
        /// is merely outranked by another keeps its actions enabled: only its hints go.
        /// </summary>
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

    static readonly PerScene<CtlmapActionInfoBar?> Current = new(() => null);
    /// <summary>Some of them come before the bar.</summary>
    static readonly PerScene<List<ICtlmapAction>> DefaultActions = new(() => []);

    [Authored] int _maximumPriority = 10;
    [Authored] CtlmapActionInfoBarAction _action = null!;
    [Authored] CtlmapGlyphProvider _ctlmapJoysticks = null!;

    readonly List<CtlmapActionInfoBarAction> _hints = [];
    /// <summary>By ascending priority, and of equal ones the latest last.</summary>
    readonly List<Entry> _entries = [];
    List<(ICtlmapAction Action, TermRef Description)> _shown = [], _offered = [];
    bool _mustRebuild = true;

    [OnlyAlive] public static CtlmapActionInfoBar? Instance => Current.Value.OrNull();

    public static void Add(CtlmapActionInfoBarContext? context, ICtlmapAction action)
    {
        if (context.Exists()) context.AddActions(action);
        else DefaultActions.Value.AddUnique(action);
    }

    public static void Remove(CtlmapActionInfoBarContext? context, ICtlmapAction action)
    {
        if (context.Exists()) context.RemoveActions(action);
        else DefaultActions.Value.Remove(action);
    }

    public void AddActions(params ReadOnlySpan<ICtlmapAction> actions)
    {
        foreach (var action in actions) DefaultActions.Value.AddUnique(action);
    }

    public void RemoveActions(params ReadOnlySpan<ICtlmapAction> actions)
    {
        foreach (var action in actions) DefaultActions.Value.Remove(action);
    }

    public void AddActionToContext(object context, params ReadOnlySpan<ICtlmapAction> actions) =>
        AddContextActions(context, 0, actions);

    /// <summary>
    /// The priority counts only when the context is new; a known one keeps its first. With a
    /// maximum of 10, 25 becomes 10 and -3 becomes 0.
    /// </summary>
    public void AddContextActions(object context, int priority, params ReadOnlySpan<ICtlmapAction> actions)
    {
        var entry = Find(context) ?? new Entry(context, Math.Clamp(priority, 0, _maximumPriority));
        // A new or disabled entry enables all its actions at the end, so only one that is already
        // enabled must do it here.
        foreach (var action in actions)
            if (entry.Actions.AddUnique(action) && entry.IsEnabled) action.Enable();
        // Taken out and put in before the first higher priority, so adding again makes it the
        // latest of its equals: a 2 put into 0, 2, 5 lands at index 2.
        _entries.Remove(entry);
        var at = _entries.FindIndex(other => other.Priority > entry.Priority);
        _entries.Insert(at < 0 ? _entries.Count : at, entry);
        entry.Enable(true);
    }

    public void RemoveActionsFromContext(object context, params ReadOnlySpan<ICtlmapAction> actions)
    {
        if (Find(context) is not { } entry) return;
        foreach (var action in actions)
            if (entry.Actions.Remove(action) && entry.IsEnabled) action.Disable();
        // An enabled entry without actions could still win and leave the row empty.
        if (entry.Actions.Count == 0) entry.Enable(false);
    }

    /// <summary>
    /// The entry keeps its actions and priority, and the next add to this context enables them all
    /// again.
    /// </summary>
    public void DisableContext(object context) => Find(context)?.Enable(false);

    protected override void OnCreated()
    {
        Current.Value = this;
        _action.SceneObject.SetActive(false);
        // A new device or binding can change the pictures and keys while the list of actions stays
        // equal.
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, MarkDirty);
        InputRemapper.Current.Changed.Add(MarkDirty);
    }

    protected override void OnLateFrame()
    {
        FitScreen();
        // What can be done changes with the selection, the device and much else: nobody has to tell the bar.
        _offered.Clear();
        if (!WrackleInputManager.IsTouch)
            foreach (var action in Actions)
                if (action.VisibleInCtlmapActionInfoBar()) _offered.Add((action, action.Description));
        // Descriptions and order are compared too. The two lists then change places, so the old
        // one is filled again next frame.
        if (!_mustRebuild && _offered.SequenceEqual(_shown)) return;
        (_shown, _offered, _mustRebuild) = (_offered, _shown, false);
        Rebuild();
    }

    /// <summary>With a large interface on a small screen the row would be too long.</summary>
    void FitScreen()
    {
        // The offset counts as a margin on both sides: a parent 1000 wide and an offset of -20
        // leave 960, so a row of 1200 is scaled to 0.8.
        var room = ((RectTransform)Transform.Parent!).Width - 2 * MathF.Abs(RectTransform.AnchoredPosition.X);
        RectTransform.LocalScale = new(MathF.Min(1, room / MathF.Max(1, RectTransform.Width)));
    }

    /// <summary>
    /// Entries ascend, so the last one in front wins. Only a CursorContext lets default actions in
    /// beside its own, except those on a button that it uses itself.
    /// </summary>
    IEnumerable<ICtlmapAction> Actions => PopUpDialog.Hints ?? _entries.FindLast(IsInFront) switch
    {
        null => DefaultActions.Value,
        { Context: CursorContext } entry => entry.Actions.Concat(
            DefaultActions.Value.Where(other => !entry.Actions.Exists(own => AreOnOneButton(own, other)))),
        var entry => entry.Actions,
    };

    /// <summary>Not what the tool in hand is for, while a window lies before it.</summary>
    static bool IsInFront(Entry entry) =>
        entry.IsVisible && !(entry.Context is CursorProperties && WrackleInputManager.Front >= Front.Window);

    /// <summary>
    /// The null test keeps two actions without bindings from counting as being on one button.
    /// </summary>
    static bool AreOnOneButton(ICtlmapAction one, ICtlmapAction other) => one.ActionId == other.ActionId
        || WrackleInputManager.GetFirstBinding(one.ActionId) is { } binding
            && binding.Element == WrackleInputManager.GetFirstBinding(other.ActionId)?.Element;

    void MarkDirty() => _mustRebuild = true;

    void MarkDirty(GameEvent? gameEvent) => MarkDirty();

    Entry? Find(object context) => _entries.Find(entry => entry.Context == context);

    void Rebuild()
    {
        var used = 0;
        // The index advances only for hints that were shown, so an action with neither picture nor
        // key leaves no gap. The sort is stable: equal orders keep their sequence.
        foreach (var (action, _) in _shown.OrderBy(static hint => hint.Action.SortingOrder))
            if (TryShow(action, used)) used++;
        for (var i = used; i < _hints.Count; i++) _hints[i].SceneObject.SetActive(false);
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
