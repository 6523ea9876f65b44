namespace WrackleGame;

/// <summary>One seat of the school: who sits there, and how near the next level is.</summary>
public sealed class SchoolPanelSlot : UiElement
{
    [Authored] SceneObject _occupied = null!;
    [Authored] SceneObject _free = null!;
    [Authored] Image _drifterPortrait = null!;
    [Authored] Label _drifterNameField = null!;
    [Authored] Label _levelField = null!;
    [Authored] Label _attributePointField = null!;
    [Authored] Image _nextLevelProgress = null!;

    Agent? _agent;

    protected override void OnLateFrame()
    {
        if (_agent.Exists()) _nextLevelProgress.FillAmount = _agent.Attributes.ReturnNormalizedExperience();
    }

    public void Initialize(Agent? agent)
    {
        _agent.OrNull()?.Attributes.LevelIncreasedEvent.Remove(ShowLevel);
        _agent.OrNull()?.Attributes.AvailableSpendingPointsUpdatedEvent.Remove(ShowLevel);
        _agent = agent;
        _occupied.SetActive(agent.Exists());
        _free.SetActive(!agent.Exists());
        if (!agent.Exists()) return;
        _drifterPortrait.Texture = PortraitGenerator.ReturnPortraitTexture(agent.Descriptor);
        _drifterNameField.Text = agent.Name;
        agent.Attributes.LevelIncreasedEvent.Add(ShowLevel);
        agent.Attributes.AvailableSpendingPointsUpdatedEvent.Add(ShowLevel);
        ShowLevel();
        OnLateFrame();
    }

    void ShowLevel() =>
        (_levelField.Text, _attributePointField.Text) = ($"{_agent!.Attributes.Level}", $"{_agent.Attributes.SpendablePoints}");
}
