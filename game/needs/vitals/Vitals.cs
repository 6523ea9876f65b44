using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A drifter's needs, in the order in which it sees to them. One that is neglected too long kills it.</summary>
public sealed class Vitals : SceneBehaviour, IEnumerable<Vital>
{
    /// <summary>Those that were promised an item outside the rationing and haven't got it yet.</summary>
    readonly List<Vital> _projectFailedToInstantiate = [];

    Vital[] _vitals = [];

    public Agent Agent { get; private set; } = null!;
    public Hunger Hunger { get; private set; } = null!;
    public Thirst Thirst { get; private set; } = null!;
    public Pollution Pollution { get; private set; } = null!;
    public Rest Rest { get; private set; } = null!;

    public VitalProperties Properties => Agent.Properties.VitalProperties;

    public void Initialize(Agent agent)
    {
        Agent = agent;
        _vitals = [Hunger = new(this), Thirst = new(this), Pollution = new(this), Rest = new(this)];
        Hunger.Updated.Add(UpdateMortalDangerIcon);
        Thirst.Updated.Add(UpdateMortalDangerIcon);
    }

    protected override void OnStarted()
    {
        if (!Agent.Exists()) return;
        foreach (var vital in _vitals) vital.Start();
        GameEventDispatcher.AddListener(GameEventType.WeatherActivated, OnWeatherActivated);
        GameEventDispatcher.AddListener(GameEventType.WeatherDeactivated, OnWeatherDeactivated);
        TakeEffectsOf(WeatherManager.Instance?.Weather);
        UpdateMortalDangerIcon();
    }

    // Who is busy lives on until the job is done: it may be the saving meal.
    protected override void OnLateFrame()
    {
        if (!Agent.Exists() || !Agent.IsAlive) return;
        if (IsMarkedForDeath() && Agent.Assignment is null)
        {
            KillAgent();
            return;
        }
        foreach (var vital in _vitals) vital.LateUpdate();
    }

    public bool TryReturnVital(VitalType type, [NotNullWhen(true)] out Vital? vital)
    {
        vital = type switch
        {
            VitalType.Hunger => Hunger,
            VitalType.Thirst => Thirst,
            VitalType.Pollution => Pollution,
            VitalType.Rest => Rest,
            _ => null,
        };
        return vital is not null;
    }

    public bool TryReturnDiet(VitalType type, [NotNullWhen(true)] out Diet? diet) => (diet = DietVitalOf(type)?.Diet) is not null;

    public bool TryReturnProject(VitalType type, [NotNullWhen(true)] out Project? project) =>
        (project = TryReturnVital(type, out var vital) ? vital.Project : null) is not null;

    public bool RequiresRefill(VitalType type) => DietVitalOf(type) is { Refill: true, Project: null };

    public bool HasProject() => Array.Exists(_vitals, vital => vital.HasProject());

    public bool HasProject(VitalType type) => TryReturnVital(type, out var vital) && vital.HasProject();

    public bool IsProjectItem(Item item) => Array.Exists(_vitals, vital => vital.Project?.ContainsItem(item) ?? false);

    public int ReturnVitalAmount(VitalType type) => DietVitalOf(type)?.Amount ?? 0;

    public int ReturnDangerScore() => (Hunger.IsInDangerOfDying() ? 1 : 0) + (Thirst.IsInDangerOfDying() ? 1 : 0);

    public bool IsInMortalDanger() => ReturnDangerScore() > 0;

    public bool IsMarkedForDeath() => ReturnCauseOfDeath() != VitalType.None;

    public bool IsGoingToDie() => Hunger.IsGoingToDie() || Thirst.IsGoingToDie();

    public bool IsGoingToDieOfAnyOther(Vital vital) => vital == Hunger ? Thirst.IsGoingToDie() : Hunger.IsGoingToDie();

    public VitalType ReturnCauseOfDeath() =>
        Hunger.IsCauseOfDeath() ? VitalType.Hunger : Thirst.IsCauseOfDeath() ? VitalType.Thirst : VitalType.None;

    /// <summary>True when a need has given the idle drifter something to do.</summary>
    public bool AssignProject()
    {
        if (Agent.Assignment is not null) return false;
        if (Array.Exists(_vitals, vital => vital.StartProject())) return true;
        if (_projectFailedToInstantiate.Count == 0 || IsGoingToDie()) return false;
        if (_projectFailedToInstantiate.FindLast(vital => vital.RetryInstantiateProject()) is not { } served) return false;
        _projectFailedToInstantiate.Remove(served);
        return served.StartProject();
    }

    public void KillAgent()
    {
        if (Agent.IsAlive && Agent.InPlayerCommunity() && Properties.ReturnDeathNotification(ReturnCauseOfDeath()) is { } notice)
            NotificationHandler.AddNotification(notice, new AgentObjectOfInterest(Agent));
        Agent.KillAgent();
    }

    /// <summary>However the drifter died, the meal and the bed that were kept for it are free.</summary>
    public void OnKillAgent()
    {
        foreach (var vital in _vitals) vital.OnKillAgent();
        Agent.WorldIconHandler.ClearAllIcons();
    }

    public void OnDayStarted()
    {
        foreach (var vital in _vitals) vital.OnDayStarted();
    }

    public void ConsumeItem(Item item)
    {
        foreach (var vital in _vitals) vital.ConsumeItem(item);
    }

    public void ResetAllVitals()
    {
        foreach (var vital in _vitals) vital.Reset();
    }

    public void IncreaseVital(VitalType type, bool noDeath) => DietVitalOf(type)?.Increase(noDeath);

    public void DecreaseVital(VitalType type) => DietVitalOf(type)?.Decrease();

    public bool AddVitalEffect(VitalEffect effect) => TryReturnVital(effect.VitalType, out var vital) && vital.AddEffect(effect);

    public bool RemoveVitalEffect(VitalEffect effect) =>
        TryReturnVital(effect.VitalType, out var vital) && vital.RemoveEffect(effect);

    public void AddVitalEffects(IEnumerable<VitalEffect> effects)
    {
        foreach (var effect in effects) AddVitalEffect(effect);
    }

    public void RemoveVitalEffects(IEnumerable<VitalEffect> effects)
    {
        foreach (var effect in effects) RemoveVitalEffect(effect);
    }

    /// <summary>One more item than the rations give. What can't be had now is fetched as soon as the town can spare it.</summary>
    public bool TryAddConsumeProject(VitalType type)
    {
        if (DietVitalOf(type) is not { } vital)
        {
            Log.Error($"Unable to add consume project for vital '{type}'!", this);
            return false;
        }
        if (vital.TryInstantiateProject()) return true;
        AgentEvent.Dispatch(vital.Diet.FailedEvent, Agent);
        _projectFailedToInstantiate.AddUnique(vital);
        return false;
    }

    public void RestoreProject(Project project)
    {
        if (TryReturnVital(project.Vital, out var vital) && !vital.HasProject()) vital.RestoreProjectReference(project);
        else
        {
            Log.Warning($"Unable to restore vital project with vital '{project.Vital}' because a project for this vital is " +
                "already in the projects list.", this);
            // Or the meal would be kept for it for ever.
            project.Stop(ProjectFlags.BugFix);
        }
    }

    public bool TryReserveItemToConsume(VitalType type, AssignmentPriority priority) =>
        DietVitalOf(type)?.TryReserveItemToConsume(priority) ?? false;

    public void TryInstantiateProjects(ReadOnlySpan<VitalType> types)
    {
        foreach (var type in types) DietVitalOf(type)?.TakeRation();
    }

    public void UnreserveItemToConsume(ReadOnlySpan<VitalType> types)
    {
        foreach (var type in types) DietVitalOf(type)?.Diet.UnreserveAndClearItemToConsume();
    }

    public void ClearLastReservedItemToConsume(ReadOnlySpan<VitalType> types)
    {
        foreach (var type in types) DietVitalOf(type)?.Diet.ClearLastReservedItemToCosume();
    }

    public IEnumerator<Vital> GetEnumerator() => _vitals.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    DietVital? DietVitalOf(VitalType type) => TryReturnVital(type, out var vital) ? vital as DietVital : null;

    void OnWeatherActivated(GameEvent? gameEvent) => TakeEffectsOf((gameEvent as WeatherEvent)?.Weather);

    void OnWeatherDeactivated(GameEvent? gameEvent) =>
        RemoveVitalEffects((gameEvent as WeatherEvent)?.Weather.VitalEffects ?? []);

    void TakeEffectsOf(Weather? weather)
    {
        if (weather is not null && WeatherManager.HasFlag(WeatherFlags.VitalModifiers)) AddVitalEffects(weather.VitalEffects);
    }

    void UpdateMortalDangerIcon()
    {
        var icon = GameSettings.Instance!.AgentSettings.DrifterMortalDangerIconProperties;
        if (IsInMortalDanger() && Agent.IsAlive) Agent.WorldIconHandler.AddIcon(icon);
        else Agent.WorldIconHandler.RemoveIcon(icon);
    }
}
