namespace WrackleGame;

public sealed partial class AgentPanel
{
    public sealed class Tab
    {
        [Authored] public Toggle Toggle = null!;
        [Authored] public SceneObject Page = null!;
    }

    [Authored] Dictionary<AgentPanelTab, Tab> _tabs = [];

    /// <summary>Stays when another drifter is selected, so that they can be compared.</summary>
    public AgentPanelTab CurrentTab { get; private set; }

    public void SetTabActive(AgentPanelTab tab)
    {
        CurrentTab = tab;
        foreach (var (id, each) in _tabs)
        {
            each.Toggle.SetIsOnWithoutNotify(id == tab);
            each.Page.SetActive(id == tab);
        }
    }

    void InitializeTabs()
    {
        foreach (var (id, tab) in _tabs) tab.Toggle.ValueChanged.Add(isOn => SetTabActive(isOn ? id : CurrentTab));
        SetTabActive(AgentPanelTab.Expertise);
    }

    void OnUIClick(GameEvent? gameEvent)
    {
        if (gameEvent is UIEvent { CallType: UIEvent.Type.ToggleAgentPanelMoraleTab }) SetTabActive(AgentPanelTab.Morale);
    }
}
