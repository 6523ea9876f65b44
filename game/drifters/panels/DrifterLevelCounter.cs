namespace WrackleGame;

public sealed class DrifterLevelCounter : AgentReferenceUIElement
{
    [Authored] Label _text = null!;

    protected override void Subscribe(Agent agent)
    {
        agent.Attributes.LevelIncreasedEvent.Add(Refresh);
        Refresh();
    }

    protected override void Unsubscribe(Agent agent) => agent.Attributes.LevelIncreasedEvent.Remove(Refresh);

    void Refresh() => _text.Text = $"{Agent!.Attributes.Level}";
}
