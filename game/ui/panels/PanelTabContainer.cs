namespace WrackleGame;

/// <summary>The tabs of a panel: only those whose pages have something to show, and none at all for a single page.</summary>
public sealed class PanelTabContainer : UiElement
{
    public struct TabPage
    {
        [Authored] public AnimatedToggle Tab;
        [Authored] public SceneObject Page;
    }

    [Authored] TabPage[] _tabs = [];
    /// <summary>By itself the one on the same object.</summary>
    [Authored] SelectableGroup? _selectableGroup;

    readonly List<TabPage> _activeTabs = [];
    // Only what the player chose is kept: a page that opened because it was the only one must not stick.
    SceneObject? _chosenPage;

    /// <summary>None while there is only one page.</summary>
    public Selectable? OpenTab => _activeTabs.Count > 1 ? _activeTabs.Find(static tab => tab.Tab.IsOn).Tab : null;

    public IEnumerable<SceneObject> Pages => _tabs.Select(tab => tab.Page);

    protected override void OnCreated()
    {
        foreach (var tab in _tabs)
            tab.Tab.ValueChanged.Add(isOn =>
            {
                tab.Page.SetActive(isOn);
                if (!isOn) return;
                _chosenPage = tab.Page;
                // Where the last page was left says nothing about this one.
                tab.Page.GetInParents<ScrollView>().OrNull()?.GoToTop();
            });
    }

    /// <summary>Whenever the panel has filled its pages.</summary>
    public void Initialize()
    {
        _activeTabs.Clear();
        foreach (var tab in _tabs)
        {
            var hasContent = HasActiveChild(tab.Page);
            if (hasContent) _activeTabs.Add(tab);
            tab.Tab.SceneObject.SetActive(hasContent);
        }
        SceneObject.SetActive(_activeTabs.Count > 1);
        var open = Math.Max(0, _activeTabs.FindIndex(tab => tab.Page == _chosenPage));
        foreach (var tab in _tabs)
        {
            var isOpen = _activeTabs.Count > 0 && tab.Page == _activeTabs[open].Page;
            tab.Tab.SetIsOnWithoutNotify(isOpen);
            tab.Page.SetActive(isOpen);
        }
        // Without new links a gamepad would stop at a hidden tab.
        var group = _selectableGroup.OrNull() ?? Get<SelectableGroup>();
        if (_activeTabs.Count > 1 && group.Exists()) group.Initialize(clearSelected: false);
    }

    /// <summary>The panel opens on its first page next time.</summary>
    public void ForgetChoice() => _chosenPage = null;

    public void ToggleFirstTab()
    {
        if (_activeTabs.Count > 1) _activeTabs[0].Tab.IsOn = true;
    }

    public static bool HasActiveChild(SceneObject page)
    {
        foreach (var child in page.Transform.Children)
            if (child.SceneObject.ActiveSelf) return true;
        return false;
    }
}
