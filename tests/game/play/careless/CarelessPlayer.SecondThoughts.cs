using WrackleGame;

namespace Wrackle.Tests;

// Orders that are called off, and switches that are turned over and back.
sealed partial class CarelessPlayer
{
    /// <summary>Each stage of each kind of order, however short it is.</summary>
    void CallOffAnOrder()
    {
        if (dice.PickByKind(Order.All, one => (one.Subject.Properties, one.Phase)) is not { } order) return;
        tell($"call off {order}");
        order.CallOff();
    }

    /// <summary>Who is on the way puts the load down.</summary>
    void ChangeADuty()
    {
        var kind = dice.Pick([AssignmentType.Hauling, AssignmentType.Constructing, AssignmentType.Farming]);
        var priority = dice.OneIn(2) ? AssignmentPriority.None : AssignmentPriority.Highest;
        tell($"{kind} is {priority}");
        foreach (var drifter in Town.Agents) drifter.TryUpdateAssignmentPriority(kind, priority);
    }

    void NameSomething()
    {
        var building = dice.PickByKind(Town.Buildables, one => one.Properties)!;
        building.Name = $"Number {dice.Range(0, 1000)}";
        building.OnBuildableUpgradedEvent.AddOnce(NoteUpgrade);
        if (dice.Pick(building.Get<DecorationSlots>().OrNull()?.Decorations ?? []) is { } decoration)
            decoration.Name = $"Number {dice.Range(0, 1000)}";

        static void NoteUpgrade(Buildable old, Buildable successor)
        {
            if (old.CustomName != successor.CustomName) Log.Error($"{old.Name} lost its name at its upgrade");
        }
    }

    /// <summary>The way to a landmark, or a category of a store.</summary>
    void TurnASwitch()
    {
        var isLandmark = dice.OneIn(2);
        if (!SelectOneOf(link => isLandmark
            ? link.Type == ObjectType.Landmark
            : link.ObjectToSelect.OrNull()?.Get<Storage>().Exists() == true)) return;
        for (var turns = dice.Range(1, 4); turns > 0; turns--)
            screen.WorkOneOf(PanelControls().Where(control => control.Name is "Swim" or "Boat"
                || control.Get<InventoryTagToggle>().Exists() || control.Get<FilterUIInteractable>().Exists()));
    }
}
