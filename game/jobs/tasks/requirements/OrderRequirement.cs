namespace WrackleGame;

/// <summary>
/// An order of the player's. Whoever is called away from it leaves it to the next one, as long as anything is left to do.
/// </summary>
public abstract class OrderRequirement : ProjectRequirementBase
{
    // It holds nobody up.
    public override ProjectBlocker Blocker => ProjectBlocker.None;

    public override bool EvaluateCanRun(Project project, Agent agent) => true;

    public override bool EvaluateCanFinish(Project project) => project.WasSeenThrough || !HasWorkLeft(project);

    public abstract bool HasWorkLeft(Project project);
}

/// <summary>What was ticked in the window of a place.</summary>
public sealed class LandmarkOrder : OrderRequirement
{
    public override bool HasWorkLeft(Project project) =>
        project.Target.OrNull()?.GetInParents<Landmark>().OrNull()?.Behaviour is ActionsBehaviour place
        && place.Actions.Exists(action => action.Project == project && action.HasWorkLeft);
}

/// <summary>To fetch a boat that is adrift, or to take one to the berth that it was given.</summary>
public sealed class BoatOrder : OrderRequirement
{
    public override bool HasWorkLeft(Project project) =>
        project.Target.OrNull()?.Get<Boat>() is { } boat
        && (boat.CurrentMooringPoint.Exists() ? boat.CurrentMooringPoint != boat.TownMooringPoint : !boat.Captain.Exists());
}
