namespace WrackleGame;

/// <summary>Sparks above a drifter that has risen a level.</summary>
public sealed class DrifterLevelUpFeedback : Component
{
    [Authored] Agent _agent = null!;
    [Authored] Particles _particleSystem = null!;

    protected override void OnStarted()
    {
        if (_agent.Initialized) _agent.Attributes.LevelIncreasedEvent.Add(Play);
    }

    void Play()
    {
        if (_agent.IsAlive && !LoadingScreen.IsLoading) _particleSystem.Play();
    }
}
