using WrackleGame;

namespace Wrackle.Tests;

// Buildings, their cables and their beds.
sealed partial class Books
{
    [Audit]
    public static IEnumerable<string> BuildingsHoldTogether()
    {
        foreach (var construction in Community.Constructions)
            foreach (var neighbour in construction.NeighbourConstructions)
                if (!neighbour.Exists()) yield return $"{construction.Name} hangs from {neighbour.Name}, which is gone";
        foreach (var segment in Community.WalkwaySegments)
            if (!segment.StartHookable.Exists() || !segment.EndHookable.Exists()) yield return $"{segment.Name} has a loose end";
        foreach (var building in Community.Buildables)
            if (building.AssignedProject is { IsFinished: true } ended)
                yield return $"{building.Name} waits for the ended {ended}";
    }

    [Audit]
    public static IEnumerable<string> EveryGridIsOneGroupOfCables()
    {
        foreach (var grid in EnergyGridManager.Grids)
        {
            List<EnergyGridConnector> group = [];
            if (grid.Links is [var first, ..]) first.PopulateEnergyGridConnections(group, []);
            if (group.Count == 0 || !group.ToHashSet().SetEquals(grid.Links)) yield return "A grid isn't one group of cables";
            if (!grid.Links.SelectMany(link => link.Components).ToHashSet().SetEquals(grid.Components))
                yield return "A grid lists other components than its connectors have";
            foreach (var link in grid.Links)
                if (!link.Exists() || link.EnergyGrid != grid || link.Connected.Any(other => !other.IsConnected(link)))
                    yield return $"{link.Name} is gone, on another grid, or has a cable with one end";
        }
        foreach (var connector in Scenes.FindAll<EnergyGridConnector>())
            if (connector.EnergyGrid is { } grid && !EnergyGridManager.Grids.Contains(grid))
                yield return $"The grid of {connector.Name} is never balanced";
    }

    [Audit]
    public static IEnumerable<string> NoSickbedIsKeptForNobody()
    {
        foreach (var pod in Community.Buildables.Select(building => building.Get<MedPod>()).OfType<MedPod>())
        {
            var patient = pod.OccupyingPatient.OrNull() ?? pod.IncomingPatient;
            if (patient.Exists() && patient.Vitals.Pollution.CurrentDiseaseMedPod != pod)
                yield return $"{pod.Name} is kept for {patient.Name}, who knows nothing of it";
            if (!patient.Exists() && (pod.Doctor.Exists() || pod.Medication is not null))
                yield return $"{pod.Name} is empty, and keeps a doctor or a medicine";
        }
    }
}
