namespace WrackleGame;

/// <summary>A figure on the chart that follows a drifter while he steers a boat.</summary>
public sealed class WorldMapDrifter : Component
{
    Agent _agent = null!;

    public void Initialize(Agent agent)
    {
        _agent = agent;
        agent.OnBoatBoard.Add(Enable);
        agent.OnBoatLeave.Add(Disable);
        SceneObject.SetActive(agent.IsCaptain);
    }

    protected override void OnFrame()
    {
        if (_agent.Exists()) Transform.Position = WorldManager.ReturnLocalToWorldPosition(_agent.Transform.Position).Leveled();
    }

    public void Enable() => SceneObject.SetActive(true);

    public void Disable() => SceneObject.SetActive(false);
}
