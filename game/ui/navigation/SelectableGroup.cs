namespace WrackleGame;

/// <summary>Knows which control of a group the player is most likely to want first.</summary>
public interface ISelectableGroupFirstSelectedProvider : IAlive
{
    bool TryGetFirstSelected([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Selectable? control);
}

/// <summary>
/// Lets a set of controls be worked with keys or a gamepad. While it is shown it asks for the UI's selection, puts it on the
/// control that was chosen last, and links the controls in a line.
/// It sleeps while the player holds a device that it isn't meant for.
/// </summary>
public partial class SelectableGroup : UiElement, IFocusTarget, IMoveHandler
{
    public enum InitializeSelectedMode { Never, IfNullOrInactive, Always }

    [Flags] public enum InputTypes { None, KeyboardAndMouse, Controller, All }

    public enum InitializationMode { Awake, Start, Script }

    public enum ManagedSelectableTypes { Children, Descendants, ChildrenMultipleParents }

    [Authored] ManagedSelectableTypes _managedSelectables;
    /// <summary>Whose children they are; its own without one.</summary>
    [Authored] SceneObject? _selectableParent;
    [Authored] SceneObject[] _selectableParents = [];
    [Authored] InitializeSelectedMode _initializeSelected = InitializeSelectedMode.IfNullOrInactive;
    [Authored] Selectable? _firstSelected;
    [Authored] ISelectableGroupFirstSelectedProvider? _firstSelectedProvider;
    [Authored] bool _deselectOnFocusLost;
    [Authored] int _priority;
    [Authored] InputTypes _supportedInputTypes = InputTypes.Controller;
    [Authored] InitializationMode _initialization;

    readonly List<Selectable> _selectables = [];
    Selectable? _selected;
    bool _isActivating, _isCalled;

    public bool Initialized { get; private set; }

    public bool HasFocus { get; private set; }

    public virtual int Priority => _priority;

    /// <summary>Chosen last, also while others have the focus.</summary>
    [OnlyAlive] public Selectable? Selected => _selected.OrNull();

    public virtual SceneObject? SelectedSceneObject =>
        _navigationMode == NavigationMode.SelfOnMove ? SceneObject : Selected?.SceneObject;

    public virtual bool SelectedSceneObjectIsActiveAndEnabled => IsShown(_selected);

    /// <summary>The UI's selection is here.</summary>
    public virtual bool IsCurrentlySelected =>
        SelectedSceneObject is { } selected && ReferenceEquals(EventSystem.Current.OrNull()?.Selected, selected);

    protected IReadOnlyList<Selectable> Selectables => _selectables;

    SceneObject Root => _selectableParent.Exists() ? _selectableParent : SceneObject;

    bool IsSelectionElsewhere => _navigationMode == NavigationMode.InputModule
        && EventSystem.Current.OrNull()?.Selected is { IsAlive: true, ActiveInHierarchy: true } selected
        && selected.Get<Selectable>() is { } control && !ManagesSelectable(control);

    protected bool IsInputActive => (_supportedInputTypes & InputTypes.KeyboardAndMouse) != 0
        || (_supportedInputTypes & InputTypes.Controller) != 0 && WrackleInputManager.IsJoystick;

    /// <summary>
    /// Collects the controls anew: for lists that were filled again. One that begins from its start is called for, too.
    /// </summary>
    public virtual void Initialize(bool clearSelected)
    {
        _selectables.Clear();
        if (_managedSelectables == ManagedSelectableTypes.Children) AddChildrenOf(Root);
        else if (_managedSelectables == ManagedSelectableTypes.Descendants)
            _selectables.AddRange(Root.GetAllInChildren<Selectable>(includeInactive: true));
        else foreach (var parent in _selectableParents) AddChildrenOf(parent);
        if (clearSelected) (_selected, _isCalled) = (null, true);
        Initialized = true;
        if (Enabled) Activate();
    }

    /// <summary>The player wants to work it now, though it may have been open before.</summary>
    public void Call()
    {
        _isCalled = true;
        if (Initialized) Activate();
    }

    /// <summary>After this frame, when all that is shown and hidden in it has been.</summary>
    public void Activate()
    {
        _isActivating = true;
        FinalUpdate.RegisterOneShot(OnActivate);
    }

    public void Deactivate()
    {
        _isActivating = false;
        if (_navigationMode == NavigationMode.Self || _navigationMode == NavigationMode.SelfOnMove && _deselectOnFocusLost)
            Deselect();
        if (_navigationMode == NavigationMode.Self) OnFocusLost();
        else if (_navigationMode != NavigationMode.Parent) FocusManager.ReleaseFocus(this);
        else if (_parentGroup.Exists()) _parentGroup.Activate();
    }

    public virtual void OnFocusGained()
    {
        HasFocus = true;
        if (EventSystem.Current is { } events) events.SendsNavigation = _navigationMode != NavigationMode.OverrideInputModule;
    }

    public virtual void OnFocusLost()
    {
        HasFocus = false;
        if (EventSystem.Current is not { } events) return;
        events.SendsNavigation = true;
        if (_deselectOnFocusLost && IsCurrentlySelected) events.Select(null);
    }

    public virtual void OnCurrentSelectedSelectableChanged(Selectable control)
    {
        if (ManagesSelectable(control)) _selected = control;
        // Who clicks a small button on a row is at that row.
        else if (_selectables.Find(row => row.Exists() && control.Transform.IsChildOf(row.Transform)) is { } row) _selected = row;
    }

    protected override void OnCreated()
    {
        if (_initialization == InitializationMode.Awake) Initialize(false);
    }

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        Call();
    }

    protected override void OnStarted()
    {
        if (_initialization == InitializationMode.Start) Initialize(false);
    }

    protected override void OnLateFrame()
    {
        if (!Initialized || !IsInputActive) return;
        if (RequiresFocus())
        {
            // What it had selected went while the player was elsewhere, as the entry of a closed list does.
            if (_selected is { IsAlive: false } or { IsActiveAndEnabled: false }) SetFirstSelected();
            if (SelectedSceneObjectIsActiveAndEnabled) FocusManager.RegainFocus(this);
        }
        if (!HasFocus) return;
        if (ItHandlesInput) HandleInput();
        // What was selected is gone or can't be used any more: a player with a gamepad must see where he is.
        else if (WrackleInputManager.IsJoystick && EventSystem.Current is { Selected: null }) Activate();
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        Deactivate();
    }

    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        if (IsInputActive) Call();
        else Deactivate();
    }

    void OnActivate()
    {
        if (!_isActivating) return;
        _isActivating = false;
        if (!IsActiveAndEnabled || !IsInputActive) return;
        UpdateNavigation();
        // What only changes by itself takes the selection from nothing that the player went to.
        if (!_isCalled && HasFocus && IsSelectionElsewhere) return;
        var mustChoose = _initializeSelected switch
        {
            InitializeSelectedMode.Always => true,
            InitializeSelectedMode.IfNullOrInactive => !IsShown(_selected) || !ManagesSelectable(_selected),
            _ => false,
        };
        if (mustChoose) SetFirstSelected();
        TakeFocus();
    }

    void TakeFocus()
    {
        if (_navigationMode == NavigationMode.Parent) return;
        if (_navigationMode == NavigationMode.Self)
        {
            OnFocusGained();
            Highlight(_selected);
        }
        // With nothing to select it leaves the focus to those around it.
        else if (!SelectedSceneObjectIsActiveAndEnabled) FocusManager.ReleaseFocus(this);
        else
        {
            if (HasFocus) FocusManager.RestoreSelection(this);
            else if (_isCalled) FocusManager.RequestFocus(this);
            _isCalled = false;
        }
    }

    void AddChildrenOf(SceneObject parent)
    {
        for (var i = 0; i < parent.Transform.ChildCount; i++)
            if (parent.Transform.GetChild(i).SceneObject.TryGet<Selectable>(out var control)) _selectables.Add(control);
    }

    protected static bool IsShown([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] Selectable? control) =>
        control.Exists() && control.IsActiveAndEnabled;
}
