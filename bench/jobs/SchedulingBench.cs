using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>
/// Choosing work in a town of 100 drifters with 200 open projects. It is the worst case: the drifters rank their duties
/// differently, and none finds anything that it may do, so each goes through the whole list.
/// </summary>
public class SchedulingBench
{
    BenchGame _game = null!;
    ProjectManager _manager = null!;
    List<Agent> _drifters = [];

    [GlobalSetup]
    public void MakeTown()
    {
        _game = new();
        _game.StartTown(drifters: 100);

        var town = Community.PlayerCommunity!;
        _drifters = town.Agents;
        foreach (var drifter in _drifters)
            foreach (var duty in drifter.Assignments)
                drifter.SetAssignmentPriority(duty, (AssignmentPriority)Dice.Shared.Range(1, 4));

        var duties = ProjectSettings.Instance.AssignmentSettings;
        for (var i = 0; i < 200; i++)
        {
            var kind = new ProjectProperties
            {
                AssignmentType = duties[i % duties.Count].Type,
                Requirements = [new SalvageTargetRequirement()],
                TaskQueue = [new MoveAgent(), new ReserveGeneralItemsToHaul(), new HaulItems()],
            };
            town.QueueProject(new(kind, Construction.Townheart!.SceneObject));
        }
        _manager = ProjectManager.CreateInstance(town);
    }

    [GlobalCleanup]
    public void EndTown() => _game.Dispose();

    /// <summary>Wanted: 0.5 ms when three ask, 10 ms when all do, and no garbage.</summary>
    [Benchmark]
    [Arguments(3)]
    [Arguments(100)]
    public void Choose_work(int asking)
    {
        _manager.UpdateQueue();
        for (var i = 0; i < asking; i++) _manager.AssignProject(_drifters[i]);
        _manager.AssignWaitingAgents();
    }
}
