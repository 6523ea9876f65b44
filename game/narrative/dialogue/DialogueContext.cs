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
    readonly GameEventListeners _listeners = new();
    Buildable? _currentBuildableContext;

    public void Initialize()
    {
        _listeners.Add(GameEventType.GameStart, UpdateFirstMate);
        _listeners.Add(GameEventType.NewGamePanelClosed, UpdateFirstMate);
        _listeners.Add(GameEventType.AgentAddedToPlayerCommunity, UpdateFirstMate);
        _listeners.Add<AgentEvent>(GameEventType.AgentDeath, death => UpdateFirstMate(death.Agent));
        _listeners.Add<AgentEvent>(GameEventType.AgentSelected, news => Cast(ActorType.SelectedDrifter, news.Agent));
        _listeners.Add(GameEventType.AgentDeselected, () => SetActor(ActorType.SelectedDrifter, null));
        _listeners.Add<BuildableEvent>(GameEventType.BuildableSelected, OnBuildableSelected);
        _listeners.Add(GameEventType.BuildableDeselected, ForgetBuildable);
        _listeners.Add<LandmarkNotificationEvent>(GameEventType.LandmarkSelected, OnLandmarkSelected);
        _listeners.Add(GameEventType.LandmarkDeselected, () => SetActor(ActorType.LandmarkDrifter, null));
        _listeners.Add<QuestEvent>(GameEventType.QuestUpdated, news => SetActor(ActorType.QuestGiver, news.Quest?.QuestGiver));
        _listeners.Add<QuestEvent>(GameEventType.QuestCompleted, OnQuestCompleted);
        _listeners.Add<RadioMessageEvent>(GameEventType.RadioMessageRead,
            news => SetActor(ActorType.RadioMessageSender, news.Message.Sender));
        UpdateFirstMate();
    }

    public void Uninitialize()
    {
        _listeners.RemoveAll();
        ForgetBuildable();
    }

    public void Clear() => _actors.Clear();

    public void SetActor(ActorType role, AgentDescriptor? actor) => _actors[role] = actor;

    public AgentDescriptor? GetActor(ActorType role) => _actors.GetValueOrDefault(role);

    public bool TryGetActor(ActorType role, [NotNullWhen(true)] out AgentDescriptor? actor) =>
        (actor = GetActor(role)) is not null;

    void UpdateFirstMate() => UpdateFirstMate(dead: null);

    // Whoever has been aboard longest holds the clipboard. One who has just died may still be on the list.
    void UpdateFirstMate(Agent? dead)
    {
        var first = Community.PlayerCommunity?.Agents.Find(drifter => drifter.IsAlive && drifter != dead);
        if (first.Exists()) SetActor(ActorType.FirstMate, first.Descriptor);
    }

    void OnBuildableSelected(BuildableEvent news)
    {
        ForgetBuildable();
        if (news.Buildable.OrNull() is not { } building) return;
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

    void ForgetBuildable()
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

    void OnLandmarkSelected(LandmarkNotificationEvent news)
    {
        Agent? waiting = null;
        if (news.LandmarkBehaviour is ActionsBehaviour landmark
            && landmark.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: false))
            rescue.TryGetFirstRescuableAgent(out waiting);
        Cast(ActorType.LandmarkDrifter, waiting);
    }

    void OnQuestCompleted(QuestEvent news)
    {
        if (GetActor(ActorType.QuestGiver) == news.Quest?.QuestGiver) SetActor(ActorType.QuestGiver, null);
    }

    void Cast(ActorType role, Agent? drifter) => SetActor(role, drifter.OrNull()?.Descriptor);
}
