using WrackleGame;

namespace Wrackle.Tests;

/// <summary>After a quiet day every order is carried out, gone because it was called off, or can be called off still.</summary>
sealed class OrderAftermath : IAftermath
{
    /// <summary>Seconds in which the few hands of a small town fetch something at last, once there is room for it.</summary>
    static readonly float Patience = TimeManager.CycleDuration / 4;

    readonly List<IConstructible> _calledOff = [];

    /// <summary>When the stores last had no room for what a called-off building gives back.</summary>
    readonly Dictionary<IConstructible, float> _lastFull = [];

    /// <summary>When nobody was last free for what waits.</summary>
    float _lastAllAtWork = float.MinValue;

    static Community Town => Community.PlayerCommunity!;

    /// <summary>With all hands at work again, every other order is called off.</summary>
    public void Begin()
    {
        foreach (var drifter in Town.Agents)
            foreach (var duty in drifter.Assignments) drifter.SetAssignmentPriority(duty, AssignmentPriority.Default);
        foreach (var order in Order.All.ToList().Where((_, index) => index % 2 == 0))
        {
            order.CallOff();
            _calledOff.Add(order.Subject);
        }
    }

    public void Watch()
    {
        if (Town.Agents.All(IsAtWork)) _lastAllAtWork = Clock.Now;
        foreach (var subject in _calledOff)
            if (subject.Exists() && IsWaitingForRoom(subject)) _lastFull[subject] = Clock.Now;
    }

    public IEnumerable<string> FindFaults() =>
        from order in Order.All
        where !order.CanBeCalledOff && !IsWaitingForRoom(order.Subject)
            && Clock.Now - Math.Max(_lastAllAtWork, _lastFull.GetValueOrDefault(order.Subject, float.MinValue)) > Patience
        select $"{order} is stuck" + (_calledOff.Contains(order.Subject) ? " since it was called off" : "");

    static bool IsAtWork(Agent drifter) =>
        drifter.Assignment?.Project is { AssignmentTypes: not AssignmentType.None, IsIdleProject: false };

    static bool IsWaitingForRoom(IConstructible subject) =>
        subject.Inventory.ListMaterials().Exists(item => !Town.Inventory.FitsItem(item.Properties));
}
