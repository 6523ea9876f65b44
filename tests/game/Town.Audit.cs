using System.Reflection;
using System.Runtime.ExceptionServices;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The books that must be right at any moment. A subject adds its own with one more method that bears [Audit].</summary>
public sealed partial class Town
{
    /// <summary>On a method without parameters that returns the faults it finds.</summary>
    [AttributeUsage(AttributeTargets.Method)]
    sealed class AuditAttribute : Attribute;

    readonly Dictionary<Agent, (ProjectAssignment Job, int Task, float Since)> _tasks = [];
    readonly HashSet<string> _stuck = [];
    Exception? _failure;

    static List<Inventory> Inventories => [.. Scenes.FindAll<Inventory>(includeInactive: true)];

    public List<string> FindFaults() => Community.PlayerCommunity is null ? [] :
    [
        .. typeof(Town).GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.NonPublic)
            .Where(method => method.IsDefined(typeof(AuditAttribute)))
            .SelectMany(method => (IEnumerable<string>)method.Invoke(this, null)!),
    ];

    /// <summary>For the middle of a test; its end is audited anyway.</summary>
    public void AssertBooksAreRight()
    {
        var faults = FindFaults();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    public override void Dispose()
    {
        AppDomain.CurrentDomain.FirstChanceException -= NoteFailure;
        List<string> faults;
        try { faults = [.. FindFaults(), .. TakeLog().Select(entry => $"Logged: {entry}")]; }
        finally { base.Dispose(); }
        // Failing here hides the exception that is ending the test, so that one is told again.
        if (faults.Count > 0) Assert.Fail(string.Join('\n', [$"{_failure}", .. faults.Distinct().Take(20)]).Trim());
    }

    void StartWatching()
    {
        AppDomain.CurrentDomain.FirstChanceException += NoteFailure;
        FinalUpdate.Register(WatchTasks);
    }

    void NoteFailure(object? sender, FirstChanceExceptionEventArgs thrown) => _failure = thrown.Exception;

    void WatchTasks()
    {
        foreach (var drifter in Community.PlayerCommunity?.Agents ?? [])
        {
            if (drifter.Assignment is not { IsIdleProject: false } job) continue;
            if (!_tasks.TryGetValue(drifter, out var seen) || seen.Job != job || seen.Task != job.ActiveTaskIndex)
                _tasks[drifter] = (job, job.ActiveTaskIndex, Clock.Now);
            else if (Clock.Now - seen.Since > TimeManager.CycleDuration)
                _stuck.Add($"{drifter.Name} stood in task {seen.Task} of '{job.Project}' for a whole day");
        }
    }

    [Audit]
    IEnumerable<string> NobodyIsStuck() => _stuck;

    [Audit]
    static IEnumerable<string> EveryItemLiesInOneInventory()
    {
        var seen = new HashSet<Item>();
        foreach (var inventory in Inventories)
            foreach (var partition in inventory.SubInventories)
            {
                var (items, place) = (partition.ReturnAllItems(), $"{inventory.Name}.{partition.Type}");
                if (items.Count != partition.Count)
                    yield return $"{place} counts {partition.Count} items and holds {items.Count}";
                if (items.Count(item => !item.IsReserved) != partition.ReturnItemCount())
                    yield return $"{place} has filed a reservation wrongly";
                foreach (var item in items)
                {
                    if (!seen.Add(item)) yield return $"The {item} in {place} lies elsewhere too";
                    if (item.Inventory != inventory || item.SubInventory != partition.Type)
                        yield return $"The {item} in {place} believes it is in {item.Inventory}.{item.SubInventory}";
                }
            }
    }

    [Audit]
    IEnumerable<string> NoClaimIsHeldForNobody()
    {
        foreach (var inventory in Inventories)
            foreach (var partition in inventory.SubInventories)
            {
                var place = $"{inventory.Name}.{partition.Type}";
                foreach (var item in partition.ReturnAllItems())
                {
                    if (item.Project is { IsFinished: true })
                        yield return $"The {item} in {place} belongs to the ended {item.Project}";
                    if (item.IsReserved && !Community.ReturnIsProjectItem(item))
                        yield return $"The {item} in {place} is reserved for nobody";
                    if (item.MoveToInventory.Exists() && !item.TryGetMoveToSubInventoryType(out _))
                        yield return $"The {item} in {place} is bound for {item.MoveToInventory.Name}, which doesn't expect it";
                }
                foreach (var item in partition.IncomingItems)
                {
                    if (item.MoveToInventory != inventory) yield return $"{place} expects a {item} that is bound elsewhere";
                    if (!IsWanted(item)) yield return $"{place} keeps room for a {item} that nobody will bring";
                }
            }

        bool IsWanted(Item item) => Community.ReturnIsProjectItem(item) || item.InventoryType == InventoryType.Agent;
    }

    [Audit]
    IEnumerable<string> TheTownCountsWhatItsProvidersHold()
    {
        foreach (var inventory in Inventories) inventory.LateUpdate();
        var providers = Community.Inventory.ResourceProviders;
        foreach (var gone in providers.Where(provider => !provider.Inventory.Exists()))
            yield return $"{gone.Inventory.Name} no longer exists and still offers its items";
        foreach (var twice in providers.CountBy(provider => provider.SubInventory).Where(count => count.Value > 1))
            yield return $"A {twice.Key.Type} partition is offered twice";
        foreach (var kind in ItemSettings.Current.ItemProperties)
        {
            var held = providers.Sum(
                provider => provider.SubInventory.ReturnAllItems().Count(item => item.Properties == kind && !item.IsReserved));
            if (Stock(kind.Name) != held) yield return $"The town counts {Stock(kind.Name)} {kind} and has {held}";
        }
    }
}
