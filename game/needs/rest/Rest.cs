namespace WrackleGame;

/// <summary>Sends the drifter to bed at nightfall: to its house, or else to the planks of the town's heart.</summary>
public sealed class Rest(Vitals vitals) : Vital(vitals)
{
    public override VitalType VitalType => VitalType.Rest;

    public override void Start() => GameEventDispatcher.AddListener(GameEventType.NighttimeStarted, OnNighttimeStarted);

    public override void OnDestroy() => GameEventDispatcher.RemoveListener(GameEventType.NighttimeStarted, OnNighttimeStarted);

    protected override void OnProjectFinished(Project project, bool success)
    {
        base.OnProjectFinished(project, success);
        project.Target.OrNull()?.Get<Rejuvenator>()?.StopWaiting();
    }

    void OnNighttimeStarted(GameEvent? gameEvent)
    {
        if (HasProject() || !Agent.InPlayerCommunity()) return;
        var settings = ProjectSettings.Instance;
        var bed = Agent.ReservedHouse.OrNull() is { } house && house.IsEnabled() ? house.Rejuvenator : null;
        if (bed.Exists() && settings.RejuvenateProperties is { } inBed) InstantiateProject(inBed, bed.SceneObject);
        else if (Construction.Townheart.OrNull() is { } heart && settings.SleepOnGround is { } onGround)
            InstantiateProject(onGround, heart.SceneObject);
    }
}
