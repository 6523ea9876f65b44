namespace WrackleGame;

/// <summary>Sends the drifter to bed at night: to its house, or else to the planks of the town's heart.</summary>
public sealed class Rest(Vitals vitals) : Vital(vitals)
{
    public override VitalType VitalType => VitalType.Rest;

    // Nobody gets up before morning: who isn't sent to bed at night has just come, or was woken.
    public override void LateUpdate()
    {
        // While time stands still, the architect may only be moving the house.
        if (LoadingScreen.IsLoading || TimeManager.GetDeltaTime() == 0) return;
        if (Project is { } rest && SingleConstructionPreviewStrategy.IsTargetParked(rest)) rest.Stop(ProjectFlags.Cancelled);
        if (!HasProject() && !TimeManager.ReturnIsDayTime() && Agent.InPlayerCommunity()) GoToBed();
    }

    protected override void OnProjectFinished(Project project, bool success)
    {
        base.OnProjectFinished(project, success);
        project.Target.OrNull()?.Get<Rejuvenator>()?.StopWaiting();
    }

    void GoToBed()
    {
        var settings = ProjectSettings.Instance;
        var bed = Agent.ReservedHouse.OrNull() is { } house && house.IsEnabled() ? house.Rejuvenator : null;
        if (bed.Exists() && settings.RejuvenateProperties is { } inBed) InstantiateProject(inBed, bed.SceneObject);
        else if (Construction.Townheart.OrNull() is { } heart && settings.SleepOnGround is { } onGround)
            InstantiateProject(onGround, heart.SceneObject);
    }
}
