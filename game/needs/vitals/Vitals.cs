using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A drifter's needs, in the order in which it sees to them. One that is neglected too long kills it.</summary>
public sealed class Vitals : SceneBehaviour, IEnumerable<Vital>
{
    Vital[] _vitals = [];

    public Agent Agent { get; private set; } = null!;
    public Hunger Hunger { get; private set; } = null!;
    public Thirst Thirst { get; private set; } = null!;
    public Pollution Pollution { get; private set; } = null!;

    public VitalProperties Properties => Agent.Properties.VitalProperties;

    public void Initialize(Agent agent)
    {
        Agent = agent;
        _vitals = [Hunger = new(this), Thirst = new(this), Pollution = new(this)];
        Hunger.Updated.Add(UpdateMortalDangerIcon);
        Thirst.Updated.Add(UpdateMortalDangerIcon);
    }

    // Who is busy lives on until the job is done: it may be the saving meal.
    protected override void OnLateFrame()
    {
        if (!Agent.Exists() || !Agent.IsAlive) return;
        if (IsMarkedForDeath() && Agent.Assignment is null) KillAgent();
    }

    public bool TryReturnVital(VitalType type, [NotNullWhen(true)] out Vital? vital)
    {
        vital = type switch
        {
            VitalType.Hunger => Hunger,
            VitalType.Thirst => Thirst,
            VitalType.Pollution => Pollution,
            _ => null,
        };
        return vital is not null;
    }

    public bool TryReturnDiet(VitalType type, [NotNullWhen(true)] out Diet? diet) => (diet = DietVitalOf(type)?.Diet) is not null;

    public bool HasProject() => Array.Exists(_vitals, vital => vital.HasProject());

    public bool HasProject(VitalType type) => TryReturnVital(type, out var vital) && vital.HasProject();

    public bool IsProjectItem(Item item) => Array.Exists(_vitals, vital => vital.Project?.ContainsItem(item) ?? false);

    public int ReturnVitalAmount(VitalType type) => DietVitalOf(type)?.Amount ?? 0;

    public int ReturnDangerScore() => (Hunger.IsInDangerOfDying() ? 1 : 0) + (Thirst.IsInDangerOfDying() ? 1 : 0);

    public bool IsInMortalDanger() => ReturnDangerScore() > 0;

    public bool IsMarkedForDeath() => ReturnCauseOfDeath() != VitalType.None;

    public bool IsGoingToDieOfAnyOther(Vital vital) => vital == Hunger ? Thirst.IsGoingToDie() : Hunger.IsGoingToDie();

    public VitalType ReturnCauseOfDeath() =>
        Hunger.IsCauseOfDeath() ? VitalType.Hunger : Thirst.IsCauseOfDeath() ? VitalType.Thirst : VitalType.None;

    /// <summary>True when a need has given the idle drifter something to do.</summary>
    public bool AssignProject() => Agent.Assignment is null && Array.Exists(_vitals, vital => vital.StartProject());

    public void KillAgent()
    {
        if (Agent.IsAlive && Agent.InPlayerCommunity() && Properties.ReturnDeathNotification(ReturnCauseOfDeath()) is { } notice)
            NotificationHandler.AddNotification(notice, new AgentObjectOfInterest(Agent));
        foreach (var vital in _vitals) vital.OnKillAgent();
        Agent.KillAgent();
    }

    public void OnDayStarted()
    {
        foreach (var vital in _vitals) vital.OnDayStarted();
    }

    public bool TryReserveItemToConsume(VitalType type, AssignmentPriority priority) =>
        DietVitalOf(type)?.TryReserveItemToConsume(priority) ?? false;

    public void TryInstantiateProjects(ReadOnlySpan<VitalType> types)
    {
        foreach (var type in types) DietVitalOf(type)?.TryInstantiateProject();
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

    void UpdateMortalDangerIcon()
    {
        var icon = GameSettings.Instance!.AgentSettings.DrifterMortalDangerIconProperties;
        if (IsInMortalDanger()) Agent.WorldIconHandler.AddIcon(icon);
        else Agent.WorldIconHandler.RemoveIcon(icon);
    }
}
