namespace WrackleGame;

/// <summary>Shows while a drifter has points to spend.</summary>
public sealed class DrifterSpendablePointsWarning : AgentReferenceUIElement
{
    [Authored] SceneObject _levelUpWarning = null!;
    [Authored] int _pointRequirement = 1;
    [Authored] Label? _pointField;

    protected override void Subscribe(Agent agent)
    {
        agent.Attributes.AvailableSpendingPointsUpdatedEvent.Add(Refresh);
        Refresh();
    }

    protected override void Unsubscribe(Agent agent) => agent.Attributes.AvailableSpendingPointsUpdatedEvent.Remove(Refresh);

    void Refresh()
    {
        var points = Agent!.Attributes.SpendablePoints;
        _levelUpWarning.SetActive(points >= _pointRequirement);
        if (_pointField.Exists()) _pointField.Text = $"{points}";
    }
}
