namespace WrackleGame;

public sealed partial class AgentPanel
{
    public sealed class Tab
    {
        [Authored] public Toggle Toggle = null!;
        [Authored] public SceneObject Page = null!;
        [Authored] public TutorialID? Tutorial;
    }

    [Authored] Dictionary<AgentPanelTab, Tab> _tabs = [];
    [Authored] Button _tutorialButton = null!;

    /// <summary>Stays when another drifter is selected, so that they can be compared.</summary>
    public AgentPanelTab CurrentTab { get; private set; } = AgentPanelTab.Expertise;

    public void SetTabActive(AgentPanelTab tab)
    {
        CurrentTab = tab;
        foreach (var (id, each) in _tabs)
        {
            each.Toggle.SetIsOnWithoutNotify(id == tab);
            each.Page.SetActive(id == tab);
        }
        _tutorialButton.SceneObject.SetActive(_tabs[tab].Tutorial is not null);
    }

    /// <summary>The tab of the page that is shown: a press too many turns no page.</summary>
    public bool TryGetFirstSelected([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Selectable? control)
    {
        control = _tabs[CurrentTab].Toggle;
        return true;
    }

    public void OpenCurrentPageTutorial()
    {
        if (_tabs[CurrentTab].Tutorial is not { } lesson) return;
        GameManager.UIManager?.ClosePanel(ID);
        TutorialEvent.Dispatch(GameEventType.TutorialPanelPopup, lesson);
    }

    void InitializeTabs()
    {
        foreach (var (id, tab) in _tabs) tab.Toggle.ValueChanged.Add(isOn => SetTabActive(isOn ? id : CurrentTab));
        _tutorialButton.Clicked.Add(OpenCurrentPageTutorial);
    }

    void OnUIClick(GameEvent? gameEvent)
    {
        if (gameEvent is UIEvent { CallType: UIEvent.Type.ToggleAgentPanelMoraleTab }) SetTabActive(AgentPanelTab.Morale);
    }
}
