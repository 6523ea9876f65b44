namespace WrackleGame;

/// <summary>
/// Lets a drifter who has long been idle, and knows of work that is blocked, turn to the player and call out now and then.
/// Looking for such work is dear, so the drifters take turns: one a frame.
/// </summary>
public sealed class AgentFeedback : IDisposable
{
    public enum State { Idle = 0, AttentionSeeking = 1 }

    static readonly PerScene<List<AgentFeedback>> Instances = new(() => new(32));

    readonly Agent _agent;
    State _state;
    float _sinceTurn;
    float _idleTime;
    float _attentionTime;
    float _attentionInvervalTime;

    public AgentFeedback(Agent agent)
    {
        _agent = agent;
        Instances.Value.Add(this);
    }

    public Project? BlockedProject { get; private set; }

    public void Dispose() => Instances.Value.Remove(this);

    public void Update(float deltaTime, int frame)
    {
        _sinceTurn += deltaTime;
        var instances = Instances.Value;
        if (instances[frame % instances.Count] != this) return;
        // In a large town a turn comes seldom: it counts for all the frames since the last one.
        (deltaTime, _sinceTurn) = (_sinceTurn, 0);
        switch (_agent.CurrentActivity)
        {
            case Activity.AttentionSeeking: SeekAttention(deltaTime); break;
            case Activity.Idling: Idle(deltaTime); break;
            // Who walks about for want of work is still without work.
            case Activity.Moving when _agent.IsStrolling: break;
            default:
                if (_agent.Assignment is null) _agent.UpdateActivity(Activity.Idling);
                _idleTime = 0;
                SetState(State.Idle);
                return;
        }
        _idleTime += deltaTime;
    }

    public void SetState(State state)
    {
        if (state == _state) return;
        _state = state;
        var warning = GameSettings.Instance!.AgentSettings.WarningIconProperties;
        if (state == State.AttentionSeeking)
        {
            _agent.UpdateActivity(Activity.AttentionSeeking);
            _agent.WorldIconHandler.AddIcon(warning);
            AudioManager.Say(_agent, static voice => voice.AttentionSounds);
            return;
        }
        if (_agent.CurrentActivity == Activity.AttentionSeeking) _agent.UpdateActivity(Activity.Idling);
        _agent.WorldIconHandler.RemoveIcon(warning);
        _attentionTime = _attentionInvervalTime = 0;
    }

    public Project? ReturnBlockedProject()
    {
        Project? project = null;
        _agent.Community?.TryReturnAgentRunableBlockedProject(_agent, out project, _agent.Properties.HandledBlockers);
        return project;
    }

    void Idle(float deltaTime)
    {
        // A short job between two turns may have ended the bout unseen.
        SetState(State.Idle);
        BlockedProject = ReturnBlockedProject();
        var properties = _agent.Properties;
        var isDue = _idleTime > properties.IdleTimeBeforeFeedback && _attentionInvervalTime > properties.AttentionInterval;
        if (isDue && BlockedProject is not null) SetState(State.AttentionSeeking);
        _attentionInvervalTime += deltaTime;
    }

    void SeekAttention(float deltaTime)
    {
        BlockedProject = ReturnBlockedProject();
        if (BlockedProject is null || _attentionTime > _agent.Properties.AttentionDuration) SetState(State.Idle);
        if (CameraController.MainCamera.OrNull() is { } camera) _agent.LookAtObject(camera.Transform);
        _attentionTime += deltaTime;
    }
}
