namespace WrackleGame;

/// <summary>In a research station's panel: what the town is researching, and how near this desk is to the next point.</summary>
public sealed class ResearchBuildingPanel : UiElement, IBuildablePanelElement
{
    static readonly GameEventType[] Changes =
        [GameEventType.ResearchStarted, GameEventType.ResearchFinished, GameEventType.ResearchCancelled];

    [Authored] SceneObject _researchParent = null!;
    [Authored] Image _researchImage = null!;
    [Authored] Label _researchName = null!;
    [Authored] TermRef _defaultTitleText;
    [Authored] Image _progressSlider = null!;
    [Authored] Button _techTreeButton = null!;

    ResearchStation? _researchStation;

    public BuildablePanelElementId Id => BuildablePanelElementId.Research;

    protected override void OnCreated() =>
        _techTreeButton.Clicked.Add(() => GameManager.UIManager?.DisplayPanel(PanelID.TechTreePanel));

    protected override void OnEnabled()
    {
        foreach (var type in Changes) GameEventDispatcher.AddListener(type, UpdatePanel);
        UpdatePanel(null);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Changes) GameEventDispatcher.RemoveListener(type, UpdatePanel);
    }

    protected override void OnLateFrame() => _progressSlider.FillAmount = _researchStation.OrNull()?.NormalizedProgress ?? 0;

    public bool Activate(Buildable buildable, bool finished)
    {
        if (!finished || !buildable.TryReturnBuildableExtendable(out _researchStation)) return false;
        SceneObject.SetActive(true);
        return true;
    }

    public void Deactivate()
    {
        _researchStation = null;
        SceneObject.SetActive(false);
    }

    void UpdatePanel(GameEvent? gameEvent)
    {
        var research = Community.PlayerCommunity?.Research.CurrentResearch;
        _researchParent.SetActive(research is not null);
        _researchImage.OverrideSprite = research?.TechTreeNode.Icon;
        _researchName.Text = research?.Name ?? _defaultTitleText.Text;
    }
}
