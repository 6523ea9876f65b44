/*
 * Shows one page at a time out of the panel handed to UpdateActivePanelPages, which collects the
 * fitting pages and starts at the first. The buttons and that method all go through NavigatePage,
 * which keeps the index, the visible page, the buttons and the label in step. When the input
 * changes, the pages of the remembered panel are collected anew.
 */
namespace WrackleGame;

/// <summary>
/// Leafs through the children of a panel that are tagged for the present input: "MouseAndKeyboard", "Joystick" or "InputAll".
/// </summary>
public sealed class TutorialPagesHandler : UiElement
{
    [Authored] Button _prevButton = null!, _nextButton = null!;
    [Authored] Label _labelPageNumber = null!;

    List<SceneObject> _tutorialPages = [];
    SceneObject? _activePanel;
    int _pageIndex;

    protected override void OnCreated()
    {
        base.OnCreated();
        _prevButton.Clicked.Add(() => NavigatePage(_pageIndex - 1));
        _nextButton.Clicked.Add(() => NavigatePage(_pageIndex + 1));
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
    }

    public void UpdateActivePanelPages(SceneObject panel)
    {
        var input = WrackleInputManager.IsJoystick ? "Joystick" : "MouseAndKeyboard";
        // The old pages are hidden before their list is replaced, because NavigatePage reaches
        // only those in the new one.
        foreach (var page in _tutorialPages) page.SetActive(false);
        _activePanel = panel;
        _tutorialPages = [.. panel.Transform.Children.ToArray().Select(child => child.SceneObject)
            .Where(page => page.Tag == input || page.Tag == "InputAll")];
        foreach (var control in new Component[] { _prevButton, _nextButton, _labelPageNumber })
            control.SceneObject.SetActive(_tutorialPages.Count > 1);
        NavigatePage(0);
    }

    public void NavigatePage(int index)
    {
        // If no page fits the input, even index 0 is refused and the old index stays; the controls
        // are hidden by then.
        if (!_tutorialPages.IsValidIndex(index)) return;
        _pageIndex = index;
        foreach (var (i, page) in _tutorialPages.Index()) page.SetActive(i == index);
        (_prevButton.Interactable, _nextButton.Interactable) = (index > 0, index < _tutorialPages.Count - 1);
        // Of 3 pages, index 2 reads "3 / 3" and leaves only the previous button usable.
        _labelPageNumber.Text = $"{index + 1} / {_tutorialPages.Count}";
    }

    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        if (_activePanel.Exists()) UpdateActivePanelPages(_activePanel);
    }
}
