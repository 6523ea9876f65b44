using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Who fills each role of a dialogue at the moment, followed through the game's events.</summary>
public sealed class DialogueContext
{
    public enum ActorType
    {
        None = 0,
        FirstMate = 1,
        SelectedDrifter = 2,
        BuildableDrifter = 3,
        LandmarkDrifter = 4,
        BoatCaptain = 5,
        Doctor = 6,
        Patient = 7,
        QuestGiver = 8,
        RadioMessageSender = 9,
    }

    readonly Dictionary<ActorType, AgentDescriptor?> _actors = [];
    Buildable? _currentBuildableContext;

    (GameEventType Type, Action<GameEvent?> Listener)[] Listeners =>
    [
        (GameEventType.GameStart, UpdateFirstMate),
        (GameEventType.NewGamePanelClosed, UpdateFirstMate),
        (GameEventType.AgentAddedToPlayerCommunity, UpdateFirstMate),
        (GameEventType.AgentDeath, UpdateFirstMate),
        (GameEventType.AgentSelected, OnAgentSelected),
        (GameEventType.AgentDeselected, OnAgentDeselected),
        (GameEventType.BuildableSelected, OnBuildableSelected),
        (GameEventType.BuildableDeselected, OnBuildableDeselected),
        (GameEventType.LandmarkSelected, OnLandmarkSelected),
        (GameEventType.LandmarkDeselected, OnLandmarkDeselected),
        (GameEventType.QuestUpdated, OnQuestUpdated),
        (GameEventType.QuestCompleted, OnQuestCompleted),
    ];

    public void Initialize()
    {
        foreach (var (type, listener) in Listeners) GameEventDispatcher.AddListener(type, listener);
        UpdateFirstMate(null);
    }

    public void Uninitialize()
    {
        foreach (var (type, listener) in Listeners) GameEventDispatcher.RemoveListener(type, listener);
        OnBuildableDeselected(null);
    }

    public void Clear() => _actors.Clear();

    public void SetActor(ActorType role, AgentDescriptor? actor) => _actors[role] = actor;

    public AgentDescriptor? GetActor(ActorType role) => _actors.GetValueOrDefault(role);

    public bool TryGetActor(ActorType role, [NotNullWhen(true)] out AgentDescriptor? actor) =>
        (actor = GetActor(role)) is not null;

    // Whoever has been aboard longest holds the clipboard. One who has just died may still be on the list.
    void UpdateFirstMate(GameEvent? gameEvent)
    {
        var dead = gameEvent is AgentEvent { EventType: GameEventType.AgentDeath } death ? death.Agent : null;
        var first = Community.PlayerCommunity?.Agents.Find(drifter => drifter.IsAlive && drifter != dead);
        if (!first.Exists()) return;
        SetActor(ActorType.FirstMate, first.Descriptor);
        GameEventDispatcher.RemoveListener(GameEventType.AgentAddedToPlayerCommunity, UpdateFirstMate);
    }

    void OnAgentSelected(GameEvent? gameEvent) => SetActor(ActorType.SelectedDrifter, (gameEvent as AgentEvent)?.AgentDescriptor);

    void OnAgentDeselected(GameEvent? gameEvent) => SetActor(ActorType.SelectedDrifter, null);

    void OnBuildableSelected(GameEvent? gameEvent)
    {
        OnBuildableDeselected(null);
        if ((gameEvent as BuildableEvent)?.Buildable.OrNull() is not { } building) return;
        _currentBuildableContext = building;
        if (building.TryGet<Boat>(out var boat)) Follow(boat.BoatUpdatedEvent, OnBoatUpdated, boat);
        else if (building.TryGet<Clinic>(out var clinic)) Follow(clinic.OnUpdated, OnClinicUpdated, clinic);
        else if (building.TryGet<MedPod>(out var pod)) Follow(pod.OnUpdated, OnMedPodUpdated, pod);
        else
        {
            Follow(building.OnAssignedProjectUpdatedEvent, OnWorkersUpdated, building);
            if (!building.TryGet<Producer>(out var producer)) return;
            producer.OnStartProducing.Add(OnWorkersUpdated);
            producer.OnStopProducing.Add(OnWorkersUpdated);
        }
    }

    static void Follow<T>(Signal<T> updates, Action<T> listener, T subject)
    {
        updates.Add(listener);
        listener(subject);
    }

    void OnBuildableDeselected(GameEvent? gameEvent)
    {
        if (_currentBuildableContext.OrNull() is { } building)
        {
            building.OnAssignedProjectUpdatedEvent.Remove(OnWorkersUpdated);
            building.Get<Boat>().OrNull()?.BoatUpdatedEvent.Remove(OnBoatUpdated);
            building.Get<Clinic>().OrNull()?.OnUpdated.Remove(OnClinicUpdated);
            building.Get<MedPod>().OrNull()?.OnUpdated.Remove(OnMedPodUpdated);
            building.Get<Producer>().OrNull()?.OnStartProducing.Remove(OnWorkersUpdated);
            building.Get<Producer>().OrNull()?.OnStopProducing.Remove(OnWorkersUpdated);
        }
        _currentBuildableContext = null;
        foreach (var role in new[] { ActorType.BuildableDrifter, ActorType.BoatCaptain, ActorType.Doctor, ActorType.Patient })
            SetActor(role, null);
    }

    void OnBoatUpdated(Boat boat) => Cast(ActorType.BoatCaptain, boat.Captain);

    void OnClinicUpdated(Clinic clinic)
    {
        Cast(ActorType.Doctor, clinic.Doctor);
        Cast(ActorType.Patient, clinic.Patient);
    }

    void OnMedPodUpdated(MedPod pod)
    {
        SetActor(ActorType.Doctor, pod.GetDoctorDescriptor());
        SetActor(ActorType.Patient, pod.GetPatientDescriptor());
    }

    void OnWorkersUpdated(Buildable building) => Cast(ActorType.BuildableDrifter, building.AssignedProject is { } project
        ? project.Assignments.FirstOrDefault()?.Agent
        : building.ReturnAgentsOnBuildable().FirstOrDefault());

    void OnLandmarkSelected(GameEvent? gameEvent)
    {
        Agent? waiting = null;
        if (gameEvent is LandmarkNotificationEvent { LandmarkBehaviour: ActionsBehaviour landmark }
            && landmark.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: false))
            rescue.TryGetFirstRescuableAgent(out waiting);
        Cast(ActorType.LandmarkDrifter, waiting);
    }

    void OnLandmarkDeselected(GameEvent? gameEvent) => SetActor(ActorType.LandmarkDrifter, null);

    void OnQuestUpdated(GameEvent? gameEvent)
    {
        if (gameEvent is QuestEvent { Quest: { } quest }) SetActor(ActorType.QuestGiver, quest.QuestGiver);
    }

    void OnQuestCompleted(GameEvent? gameEvent)
    {
        if (gameEvent is QuestEvent { Quest: { } quest } && GetActor(ActorType.QuestGiver) == quest.QuestGiver)
            SetActor(ActorType.QuestGiver, null);
    }

    void Cast(ActorType role, Agent? drifter) => SetActor(role, drifter.OrNull()?.Descriptor);
}
