using System.Collections;
using System.Diagnostics.CodeAnalysis;
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

public enum MoveTarget
{
    ProjectTarget = 0,
    ItemLocation = 1,
    NearestStorage = 2,
    NearestConstruction = 3,
    NearestCommunityConstruction = 4,
    ProjectTargetMooringPoint = 5,
}

/// <summary>Whether a walk is still worth finishing.</summary>
public delegate bool ValidateTarget(ITarget target);

/// <summary>
/// One step of a kind of work. Each run gets a copy. The questions about blockers, finishing and priority are put to the authored
/// task, in every frame: their answers must be cheap and can't rely on <see cref="Initialize"/>.
/// </summary>
public abstract partial class TaskBase : PolymorphicPropertyDrawerListItem
{
    const float NearEnough = 0.05f;

    /// <summary>Of the walking speed, for the last steps to a spot.</summary>
    protected const float StepPace = 0.6f;

    protected ProjectAssignment _assignment = null!;
    protected Project _project = null!;
    protected Agent _agent = null!;
    protected Inventory _agentInventory = null!;
    ITarget? _moveToTarget;

    public abstract TaskType Type { get; }

    /// <summary>The moment of a clip that it waits for whenever an item changes hands.</summary>
    public virtual DrifterRigEventType? AwaitedMarker => null;

    /// <summary>False for a task that must be done in its first step.</summary>
    public virtual bool DoYieldReturn => true;

    /// <summary>The place on the deck from which the drifter stepped into a building or onto a site.</summary>
    protected HierarchicalNode? Doorstep =>
        _agent.Navigator.CurrentNode is HierarchicalNode { IsRemoved: false } node ? node : null;

    public virtual void Initialize(ProjectAssignment assignment)
    {
        (_assignment, _project, _agent) = (assignment, assignment.Project, assignment.Agent);
        _agentInventory = _agent.ReturnInventory();
    }

    /// <summary>Whether there is such work on this target at all. Only a damaged save has it elsewhere.</summary>
    public virtual bool Suits(SceneObject? target) => true;

    public abstract IEnumerator RunTaskCoroutine(Agent agent, Project project);

    /// <summary>The run is interrupted: let go of what it holds. Not called when it ends by itself.</summary>
    public virtual void Stop() { }

    public virtual ProjectBlocker ReturnBlockers(Agent agent) => ProjectBlocker.None;

    public virtual ProjectBlocker ReturnBlockers(Project project) => ProjectBlocker.None;

    public virtual bool ReturnCanFinish(Project project) => true;

    /// <summary>May offer a higher score than the drifter's duties give the project.</summary>
    public virtual bool TryReturnAgentPriority(out int priority, Project project, Agent agent, int weight)
    {
        priority = 0;
        return false;
    }

    protected IEnumerator MoveAgentCoroutine(ITarget? target, bool allowIncompletePath = false) =>
        MoveAgentCoroutine(target, static _ => true, allowIncompletePath);

    /// <summary>Ends when the drifter stands still, whether it has arrived or not.</summary>
    protected IEnumerator MoveAgentCoroutine(ITarget? target, ValidateTarget validateTarget, bool allowIncompletePath = false)
    {
        if (!target.Exists())
        {
            Log.Error($"No target given to move to! ({Type} of '{_assignment.Project}')", _agent);
            yield break;
        }
        if (target == _moveToTarget) yield break;
        _moveToTarget = target;
        var navigator = _agent.ReturnNavigator(false);
        if (!navigator.StartNavigation(target, allowIncompletePath))
        {
            Log.Error($"'{_agent.Name}' was unable to start navigation to '{target}' while assigned to '{_project.Properties}' " +
                "project.", _agent);
            yield break;
        }
        while (navigator.State != NavigatorState.Idling && validateTarget(target)) yield return null;
    }

    /// <summary>One frame of a few steps that need no path; false when the drifter is there.</summary>
    protected bool StepTowards(Vector3 goal)
    {
        var body = _agent.Transform;
        if (body.Position.IsInRangeXZ(goal, NearEnough)) return false;
        _agent.UpdateActivity(Activity.Moving);
        TurnTowards(Angles.LookRotation((goal - body.Position).Leveled()));
        body.Position = Numbers.MoveTowards(body.Position, goal, StepPace * _agent.Navigator.ReturnSpeed() * Clock.Delta);
        return true;
    }

    /// <summary>Puts a drifter who has stepped off the paths back on them at once.</summary>
    protected void ReturnToDeck()
    {
        var navigator = _agent.Navigator;
        if (Doorstep is { } deck) navigator.AttachToNode(deck);
        else if (_agent.ReturnClosestConstruction(true).OrNull() is { } nearest) navigator.AttachToTarget(nearest.Target);
    }

    protected void TurnTowards(Quaternion facing) => _agent.Transform.Rotation =
        Angles.TurnTowards(_agent.Transform.Rotation, facing, _agent.Navigator.RotationSpeed * Clock.Delta);

    /// <summary>Takes every item that is in this state one step further.</summary>
    protected IEnumerator RunHaulStateCoroutine(ItemToHaul.HaulState state, DrifterRigEventType? animationEventType)
    {
        while (_assignment.TryReturnItemToHaul(state, out var itemToHaul))
            yield return IncrementItemToHaulState(itemToHaul, animationEventType);
    }

    /// <summary>Walks to the item or to where it goes, and picks it up or puts it down.</summary>
    protected IEnumerator IncrementItemToHaulState(ItemToHaul itemToHaul, DrifterRigEventType? animationEventType)
    {
        if (itemToHaul.TryDropLostItem()) yield break;
        yield return MoveAgentCoroutine(itemToHaul.MoveToTarget);
        if (!itemToHaul.HasValidProject())
        {
            // The assignment's watch will stop the work; until then the hauling loops must not spin.
            yield return null;
            yield break;
        }
        var state = itemToHaul.State;
        AgentActionEvent.Dispatch(GameEventType.AgentActionStartedWorking, _agent, AttributeType.Athletics);
        yield return itemToHaul.IncrementStateCoroutine(animationEventType, AttributeType.None);
        if (itemToHaul.State != state) ReportWork(GameEventType.AgentActionItemHauled, itemToHaul.Item, AttributeType.Athletics);
        AgentActionEvent.Dispatch(GameEventType.AgentActionStoppedWorking, _agent, AttributeType.Athletics);
    }

    protected void ReportWork(GameEventType type, Item item, AttributeType attribute) =>
        new AgentActionItemPropertiesEvent(type, _agent, item.Properties, attribute).Dispatch();

    protected ITarget? ReturnTarget(MoveTarget moveTarget, Item? item = null) => moveTarget switch
    {
        MoveTarget.ProjectTarget => ReturnProjectTarget(),
        MoveTarget.ItemLocation or MoveTarget.NearestStorage when item is null =>
            Fail($"Please define an item to search storage for: MoveTarget {moveTarget}."),
        MoveTarget.ItemLocation => item!.Owner.Exists()
            ? item.Owner.GetInChildren<Target>()
            : Fail($"Item has no owner: MoveTarget {moveTarget}."),
        MoveTarget.NearestStorage => _agent.ReturnClosestStorage(item!).OrNull()?.GetInChildren<Target>(),
        MoveTarget.NearestConstruction or MoveTarget.NearestCommunityConstruction =>
            _agent.ReturnClosestConstruction(true).OrNull() is { } construction
                ? construction.ReturnGoToTownTarget(_agent)
                : Fail("No construction available to move to!"),
        MoveTarget.ProjectTargetMooringPoint => ReturnTargetMooringPoint().OrNull()?.MooringTarget,
        _ => null,
    };

    /// <summary>Of the landmark that the project is aimed at, the one nearest to the drifter.</summary>
    protected MooringPointBase? ReturnTargetMooringPoint() =>
        _project.NavigationTarget.OrNull()?.ReturnClosestMooringPoint(_agent);

    protected static bool TryReturnTargetBuildableExtendable<T>(Project project, [NotNullWhen(true)] out T? extension)
        where T : class, IBuildableExtendable
    {
        extension = null;
        return project.TargetBuildable.Exists() && project.TargetBuildable.TryReturnBuildableExtendable(out extension);
    }

    ITarget? ReturnProjectTarget()
    {
        if (_project.Target.OrNull()?.Get<Boat>() is not { } boat) return _project.NavigationTarget;
        return boat.CurrentMooringPoint.Exists() ? boat.CurrentMooringPoint.EmbarkTarget : _project.NavigationTarget;
    }

    ITarget? Fail(string fault)
    {
        Log.Error(fault, _agent);
        return null;
    }
}
