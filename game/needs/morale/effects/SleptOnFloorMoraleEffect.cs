/*
 * Counts the nights a drifter has slept on the ground, one up for each and one down for each night
 * in a house. Every change of the count goes through SetDaysOnFloor, which keeps it in range and
 * picks the matching attribute effect; the count also decides whether the effect is active and is
 * all that is saved.
 */
namespace WrackleGame;

/// <summary>Each night on the planks stiffens a drifter, and each night in a bed makes up for one.</summary>
public sealed class SleptOnFloorMoraleEffect : MoraleEffect
{
    [Serializable]
    public sealed class SleptOnFloorPersistentData(SleptOnFloorMoraleEffect effect) : BasePersistentData(effect)
    {
        public int DaysOnFloor = effect.DaysOnFloor;
    }

    /// <summary>One for each night that counts.</summary>
    [Authored] DrifterAttributesEffect[] _effects = [];

    public int DaysOnFloor { get; private set; }

    public override bool IsActive() => DaysOnFloor > 0;

    public override string ReturnDescription() => ReturnStackedDescription(_description.Text, DaysOnFloor);

    public override BasePersistentData ReturnPersistentData() => new SleptOnFloorPersistentData(this);

    /// <summary>
    /// Going through the setter fits a saved count to the present table and sets the attribute
    /// effect again.
    /// </summary>
    public override void Restore(BasePersistentData persistentData) =>
        SetDaysOnFloor(((SleptOnFloorPersistentData)persistentData).DaysOnFloor);

    public void SetDaysOnFloor(int daysOnFloor)
    {
        // With three effects the count stays within 0 to 3, so a fourth night on the ground
        // changes nothing and three nights in a house clear it. An empty table sets no upper limit
        // of its own.
        DaysOnFloor = Math.Clamp(daysOnFloor, 0, _effects.Length > 0 ? _effects.Length : int.MaxValue);
        SetCurrentEffect(_effects, DaysOnFloor);
    }

    protected override void Subscribe()
    {
        ListenToDrifter(GameEventType.AgentSleptOnGround, _ =>
        {
            // The count goes first, so that IsActive is already true when Activate runs.
            SetDaysOnFloor(DaysOnFloor + 1);
            Activate();
        });
        ListenToDrifter(GameEventType.AgentSleptInHouse, _ =>
        {
            SetDaysOnFloor(DaysOnFloor - 1);
            Deactivate();
        });
    }
}
