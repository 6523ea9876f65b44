namespace WrackleGame;

/// <summary>
/// One thing to do at a landmark. It waits until the player starts it, runs as a project of the town, and is completed when that
/// succeeds. When the town sails out of reach meanwhile, it is called off. Each landmark has copies of its own.
/// </summary>
public abstract partial class LandmarkAction : Asset, ILandmarkAction
{
    [Authored] TermRef _title, _activateText;
    /// <summary>Of the landmark's marker on the chart, which shows the running action of the highest priority.</summary>
    [Authored] public Sprite? Icon;
    [Authored] public int MarkerPriority;
    /// <summary>It stays hidden until the landmark is scouted.</summary>
    [Authored] public bool RequiresScouting;
    [Authored] public NotificationProperties? CompletedNotification;
    [Authored] public ProjectProperties? SwimmingProjectProperties, BoatingProjectProperties;
    /// <summary>How many may swim there; by boat the moorings are the limit.</summary>
    [Authored] public RangedInt AssignmentLimitRange = new(1, 1);

    protected LandmarkBehaviour _landmarkBehaviour = null!;
    bool _enabled, _wasCompleted, _useBoat;

    public ILandmarkActionStates State { get; protected set; }
    public Project? Project { get; private set; }
    public int AssignmentLimit { get; private set; }
    public ILandmarkActionEvent UpdatedEvent { get; } = new();

    public TermRef Title => _title;
    public TermRef ActivateText => _activateText;
    public LandmarkBehaviour LandmarkBehaviour => _landmarkBehaviour;
    public bool HasProject => Project is not null;

    public bool IsCompleted => State == ILandmarkActionStates.Completed;
    public bool WasCompleted => IsCompleted && !_wasCompleted && (_wasCompleted = true);
    public int MooringPointCount => _landmarkBehaviour.ReturnMooringPointCount();
    public virtual int AssignmentLimitMinimum => AssignmentLimitRange.Minimum;
    public virtual int AssignmentLimitMaximum => UseBoat ? MooringPointCount : AssignmentLimitRange.Maximum;

    /// <summary>What the game hears when the landmark comes within reach. It also names the kind of action.</summary>
    public abstract GameEventType InteractableEventType { get; }

    /// <summary>It has something to save even while its landmark is far away.</summary>
    public virtual bool RequiresPersistence => false;

    /// <summary>Running work starts over in the other manner, or ends where that can't get there.</summary>
    public bool UseBoat
    {
        get => _useBoat;
        set
        {
            if (value == _useBoat) return;
            _useBoat = value;
            SetAssignmentLimit(AssignmentLimit);
            if (State != ILandmarkActionStates.Active) return;
            if (!IsWithinReach) Project?.Stop(ProjectFlags.Cancelled);
            else
            {
                Deactivate();
                Activate();
            }
        }
    }

    /// <summary>On the chosen way; there may be another.</summary>
    public bool IsWithinReach => UseBoat ? _landmarkBehaviour.IsReachableByBoat() : _landmarkBehaviour.IsInSwimmingRadius();

    protected Landmark Landmark => _landmarkBehaviour.Landmark!;

    /// <summary>Of what the player has ordered.</summary>
    public virtual bool HasWorkLeft => !IsCompleted;

    public virtual void Initialize(LandmarkBehaviour landmarkBehaviour) =>
        (_landmarkBehaviour, _enabled, _wasCompleted) = (landmarkBehaviour, true, false);

    /// <param name="record">None when the landmark appears for the first time.</param>
    public virtual void OnLandmarkSpawned(LandmarkActionPersistentData? record)
    {
        if (State != ILandmarkActionStates.Hidden) return;
        if (RequiresScouting) _landmarkBehaviour.UpdatedEvent.Add(OnBehaviourUpdated);
        else State = ILandmarkActionStates.Inactive;
    }

    public virtual void OnLandmarkSelected() { }

    /// <summary>The landmark has left the scene.</summary>
    public virtual void Uninitialize() => _landmarkBehaviour.UpdatedEvent.Remove(OnBehaviourUpdated);

    public void SetAssignmentLimit(int limit)
    {
        AssignmentLimit = limit < AssignmentLimitMinimum ? AssignmentLimitMinimum : Math.Min(limit, AssignmentLimitMaximum);
        Project?.AssignmentLimit = AssignmentLimit;
    }

    public virtual void UpdateState() { }

    public void Activate()
    {
        if (!_enabled)
            throw new NotSupportedException(
                $"LandmarkAction '{Name}' was activated before it was instantiated. This is not supported!");
        if (State != ILandmarkActionStates.Inactive || !IsWithinReach) return;
        if ((Project ?? ReturnProject()) is not { } project || !Community.PlayerCommunity!.QueueProject(project)) return;
        Hold(project);
        SetState(ILandmarkActionStates.Active);
    }

    public void Deactivate()
    {
        if (State != ILandmarkActionStates.Active) return;
        LetGoOfProject()?.Stop(ProjectFlags.Cancelled);
        SetState(ILandmarkActionStates.Inactive);
    }

    /// <summary>The town has moved: what its drifters can't get to any more on the chosen way ends.</summary>
    public void EndOutOfReach()
    {
        if (State == ILandmarkActionStates.Active && !IsWithinReach) Project?.Stop(ProjectFlags.NonInteractable);
    }

    /// <summary>The town has sailed away from running work: it ends as if it had failed.</summary>
    public void Abandon() => Project?.Stop(ProjectFlags.Cancelled | ProjectFlags.DoNotTryGoToTown);

    public virtual bool ReturnIsInteractable() =>
        State is ILandmarkActionStates.Inactive or ILandmarkActionStates.Active
        && _landmarkBehaviour.IsInReach();

    public virtual bool TryReturnInteractableTooltip(out TermRef tooltip)
    {
        tooltip = default;
        return false;
    }

    public virtual float ReturnProgress() => IsCompleted ? 1 : 0;

    public virtual Sprite? ReturnBearingIcon() => null;

    public virtual void CountItems(InventoryAuditor auditor, Landmark landmark) { }

    /// <summary>Fills its own block of the panel.</summary>
    public abstract void InitializeUI(LandmarkPanel panel);

    protected virtual Project? ReturnProject() =>
        ReturnProject(UseBoat ? BoatingProjectProperties : SwimmingProjectProperties);

    protected Project? ReturnProject(ProjectProperties? work) =>
        work is null ? null : new(work, Landmark.ProjectTarget.SceneObject);

    protected virtual void OnProjectFinished(Project? project, bool success)
    {
        LetGoOfProject();
        // An action may be done before its drifters are home; what becomes of their trip then changes nothing.
        if (!IsCompleted) SetState(success ? ILandmarkActionStates.Completed : ILandmarkActionStates.Inactive);
    }

    protected virtual void OnActivated() { }

    protected virtual void OnDeactivated() { }

    protected virtual void OnCompleted() { }

    protected void SetState(ILandmarkActionStates state)
    {
        if (state == State) return;
        var wasHidden = State == ILandmarkActionStates.Hidden;
        State = state;
        UpdatedEvent.Raise(this);
        switch (state)
        {
            case ILandmarkActionStates.Inactive:
                OnDeactivated();
                if (wasHidden) LandmarkNotificationEvent.Update(_landmarkBehaviour, this);
                else LandmarkNotificationEvent.Idle(_landmarkBehaviour, this);
                break;
            case ILandmarkActionStates.Active:
                OnActivated();
                LandmarkNotificationEvent.Working(_landmarkBehaviour, this);
                break;
            case ILandmarkActionStates.Completed:
                OnCompleted();
                LandmarkNotificationEvent.Completed(_landmarkBehaviour, this);
                break;
        }
    }

    void Hold(Project project)
    {
        LetGoOfProject();
        Project = project;
        project.FinishedEvent.Add(OnProjectFinished);
    }

    Project? LetGoOfProject()
    {
        var project = Project;
        project?.FinishedEvent.Remove(OnProjectFinished);
        Project = null;
        return project;
    }

    void OnBehaviourUpdated(LandmarkBehaviour behaviour, object trigger)
    {
        if (State == ILandmarkActionStates.Hidden && !behaviour.IsScouted) return;
        behaviour.UpdatedEvent.Remove(OnBehaviourUpdated);
        if (State == ILandmarkActionStates.Hidden) SetState(ILandmarkActionStates.Inactive);
    }
}
