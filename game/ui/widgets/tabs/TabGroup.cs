namespace WrackleGame;

/// <summary>Shows one page at a time behind a row of tabs; the shoulder buttons of a gamepad leaf through them.</summary>
public sealed class TabGroup : UiElement, ISelectableGroupFirstSelectedProvider
{
    readonly List<TabGroupButton> _tabButtons = [];

    [OnlyAlive] public TabGroupButton? SelectedTab => _tabButtons.Find(button => button.Exists() && button.IsSelectedTab);

    public void Subscribe(TabGroupButton button)
    {
        _tabButtons.Add(button);
        button.Show(button.IsSelectedTab);
    }

    public void Select(TabGroupButton selected)
    {
        foreach (var button in _tabButtons)
            if (button != selected && button.Exists()) button.Show(false);
        selected.Show(true);
    }

    [OnlyAlive] public Selectable? TopOfPage => SelectedTab?.Content is not { } page ? null
        : page.Get<ISelectableGroupFirstSelectedProvider>() is { } chooser && chooser.TryGetFirstSelected(out var first) ? first
        : page.GetAllInChildren<Selectable>().FirstOrDefault(IsWorthSelecting);

    /// <summary>A page that was opened is entered at its top, and one without controls at its tab.</summary>
    public bool TryGetFirstSelected([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Selectable? control) =>
        (control = TopOfPage ?? SelectedTab).Exists();

    static bool IsWorthSelecting(Selectable control) =>
        control.IsActiveAndEnabled && control.IsInteractable() && control.Navigation.Mode != NavigationMode.None;

    protected override void OnFrame()
    {
        if (WrackleInputManager.GetShoulderStep() is not 0 and var step) Leaf(step);
    }

    void Leaf(int step)
    {
        var shown = _tabButtons.FindAll(button => button.Exists() && button.IsActiveAndEnabled && button.IsInteractable());
        shown.Sort((a, b) => a.Transform.SiblingIndex.CompareTo(b.Transform.SiblingIndex));
        if (shown.Count < 2) return;
        var next = shown.GetValueWrapped(shown.FindIndex(button => button.IsSelectedTab) + step);
        // Left on another tab, the player would turn the page back with his next press.
        var isOnTab = shown.Exists(button => button.SceneObject == EventSystem.Current?.Selected);
        next.Click();
        if (isOnTab) next.Select();
    }
}

public sealed class TabGroupButton : CustomButton
{
    /// <summary>Its page.</summary>
    [Authored] SceneObject? _content;
    [Authored(Default = "active")] BoxStyle _selectedStyle = null!;
    [Authored("isSelected")] bool _isSelected;

    TabGroup? _tabGroup;
    BoxStyle? _normalStyle;

    /// <summary>Its page is the one that is shown.</summary>
    public bool IsSelectedTab => _isSelected;

    [OnlyAlive] public SceneObject? Content => _content.OrNull();

    public override void Click()
    {
        base.Click();
        if (IsUsable) _tabGroup.OrNull()?.Select(this);
    }

    // Down from the tab leads to the top of its page, wherever that stands.
    public override void OnMove(MoveEvent e)
    {
        if (e.Direction == MoveDirection.Down && _isSelected && _tabGroup.OrNull()?.TopOfPage is { } top) top.Select();
        else base.OnMove(e);
    }

    internal void Show(bool isSelected)
    {
        _isSelected = isSelected;
        Content?.SetActive(isSelected);
        if (TargetGraphic is not Image box) return;
        _normalStyle ??= box.Style;
        box.Style = isSelected ? _selectedStyle : _normalStyle;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _tabGroup = GetInParents<TabGroup>();
        _tabGroup.OrNull()?.Subscribe(this);
    }
}
