using WrackleGame;

namespace Wrackle.Tests;

/// <summary>After a quiet day every order is carried out, gone because it was called off, or can be called off still.</summary>
sealed class OrderAftermath : IAftermath
{
    readonly List<IConstructible> _calledOff = [];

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

    public IEnumerable<string> FindFaults() =>
        from order in Order.All
        where !order.CanBeCalledOff && !IsWaitingForRoom(order)
        select $"{order} is stuck" + (_calledOff.Contains(order.Subject) ? " since it was called off" : "");

    static bool IsWaitingForRoom(Order order) =>
        order.Subject.Inventory.ListMaterials().Exists(item => !Town.Inventory.FitsItem(item.Properties));
}
