/*
 * Builds a tab for each Tutorial among its children and shows one of them at a time. Clicks on
 * tabs, ToggleTab and Initialize all lead to Show, which sets the active tab, switches toggles and
 * tutorials, and refreshes the paging controls. Opening takes the topic from the context, or else
 * from TutorialIDProvider. Of the two game events it listens for, one opens the panel on a topic
 * and the other only adds a notification.
 */
namespace WrackleGame;

/// <summary>The lessons window: the topics at the left, the chosen one at the right.</summary>
public sealed class TutorialPanel : Panel, ISelectableGroupFirstSelectedProvider
{
    public readonly record struct TutorialIDContext(TutorialID TutorialID) : IPanelContext
    {
        public PanelID PanelID => PanelID.TutorialPanel;
    }

    sealed record TutorialTab(Tutorial Tutorial, Toggle Toggle);

    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] ChildBehaviourCache<Toggle> _tabs = null!;
    [Authored] Label _heading = null!, _pageLabel = null!;
    [Authored] Button _pageButtonPrevious = null!, _pageButtonNext = null!, _closeButton = null!;
    [Authored] NotificationProperties _notificationProperties = null!;

    readonly List<TutorialTab> _tutorialTabs = [];
    /// <summary>
    /// Null until Initialize has shown the first tab, so ActiveTutorial must not be read before
    /// that.
    /// </summary>
    TutorialTab _activeTab = null!;

    public Tutorial ActiveTutorial => _activeTab.Tutorial;

    public override void Initialize()
    {
        foreach (var tutorial in GetAllInChildren<Tutorial>(includeInactive: true)) AddTab(new(tutorial, _tabs.Get()));
        // Needs at least one Tutorial child, and comes after the loop so that Show can switch off
        // the other tabs.
        Show(_tutorialTabs[0]);
        _pageButtonPrevious.Clicked.Add(() => ActiveTutorial.PreviousPage());
        _pageButtonNext.Clicked.Add(() => ActiveTutorial.NextPage());
        _closeButton.Clicked.Add(ClickClose);
        GameEventDispatcher.AddListener(GameEventType.TutorialPanelPopup, OnTutorialEvent);
        GameEventDispatcher.AddListener(GameEventType.TutorialNotification, OnTutorialNotificationEvent);
    }

    public bool TryGetFirstSelected([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Selectable? control) =>
        (control = _activeTab.Toggle).Exists();

    public void ToggleTab(TutorialID id)
    {
        // A topic without a tab, as None may be, leaves the current tab in place.
        if (_tutorialTabs.Find(tab => tab.Tutorial.ID == id) is { } tab) Show(tab);
    }

    // Before the window is shown: showing it may close the one that provides the topic.
    protected override void OnOpen(IPanelContext? context) => ToggleTab(context switch
    {
        TutorialObjectOfInterest notice => notice.TutorialID,
        TutorialIDContext asked => asked.TutorialID,
        _ => TutorialIDProvider.TutorialID,
    });

    protected override void OnOpened(IPanelContext? context) => _selectableGroup.Initialize(clearSelected: true);

    void AddTab(TutorialTab tab)
    {
        _tutorialTabs.Add(tab);
        tab.Toggle.SceneObject.Name = $"{tab.Tutorial.ID}";
        tab.Toggle.GetInChildren<Label>(includeInactive: true)!.Term = Tutorial.GetTitle(tab.Tutorial.ID);
        // The new value is ignored: if a click turns the active toggle off, Show turns it on
        // again.
        tab.Toggle.ValueChanged.Add(_ => Show(tab));
        tab.Tutorial.PageChanged.Add(OnTutorialPageUpdated);
    }

    void Show(TutorialTab shown)
    {
        // Set before the loop, because switching a tutorial on may raise PageChanged, whose
        // handler reads ActiveTutorial.
        _activeTab = shown;
        _heading.Term = Tutorial.GetTitle(shown.Tutorial.ID);
        foreach (var tab in _tutorialTabs)
        {
            // With a notification, ValueChanged would call Show again from inside this loop.
            tab.Toggle.SetIsOnWithoutNotify(tab == shown);
            tab.Tutorial.SceneObject.SetActive(tab == shown);
        }
        // PageChanged cannot be relied on here, since a tutorial shown again under the same input
        // does not raise it.
        OnTutorialPageUpdated();
    }

    void OnTutorialPageUpdated()
    {
        var (hasPrevious, hasNext) = (ActiveTutorial.HasPreviousPage(), ActiveTutorial.HasNextPage());
        // The label's whole parent is hidden for a topic of one page or none.
        _pageLabel.Transform.Parent!.SceneObject.SetActive(hasPrevious || hasNext);
        (_pageButtonPrevious.Interactable, _pageButtonNext.Interactable) = (hasPrevious, hasNext);
        _pageLabel.Text = ActiveTutorial.GetPageString();
        // Of 3 pages only the third passes. A topic with a single page has no previous one and
        // does not pass.
        if (hasPrevious && !hasNext) OnRead(ActiveTutorial.ID);
    }

    /// <summary>To the last page: no notice offers it again.</summary>
    void OnRead(TutorialID id)
    {
        StoryManager.OnTutorialRead(id);
        NotificationHandler.WithdrawNotification(_notificationProperties, new TutorialObjectOfInterest(id));
    }

    void OnTutorialEvent(GameEvent? gameEvent)
    {
        if (gameEvent is TutorialEvent asked) GameManager.UIManager?.DisplayPanel(ID, new TutorialIDContext(asked.Id));
    }

    void OnTutorialNotificationEvent(GameEvent? gameEvent)
    {
        // OnOpen accepts the same kind of object as its context, and then shows the topic it
        // carries.
        if (gameEvent is TutorialEvent due)
            NotificationHandler.AddNotification(_notificationProperties, new TutorialObjectOfInterest(due.Id));
    }
}
