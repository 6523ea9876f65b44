using System.Reflection;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// What must be right in the running town at any moment. A subject adds its own rule with one more method that bears [Audit].
/// </summary>
sealed partial class Books
{
    /// <summary>On a public method without parameters that returns the faults it finds.</summary>
    [AttributeUsage(AttributeTargets.Method)]
    sealed class AuditAttribute : Attribute;

    readonly Dictionary<Agent, (ProjectAssignment Job, int Task, float Since)> _tasks = [];
    readonly HashSet<string> _stuck = [];

    public Books()
    {
        Frame.Join(Stage.End, WatchTasks);
        Frame.Join(Stage.End, LookAtScreen);
    }

    public static List<Inventory> Inventories => [.. Scenes.FindAll<Inventory>(includeInactive: true)];

    static Community Community => Community.PlayerCommunity!;

    public List<string> FindFaults() => Community.PlayerCommunity is null ? [] :
    [
        .. typeof(Books).GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public)
            .Where(method => method.IsDefined(typeof(AuditAttribute)))
            .SelectMany(method => (IEnumerable<string>)method.Invoke(this, null)!),
    ];

    void WatchTasks()
    {
        if (LoadingScreen.IsLoading)
        {
            _tasks.Clear();
            _stuck.Clear();
        }
        else if (Community.PlayerCommunity is { } town) town.Agents.ForEach(WatchTask);
    }

    void WatchTask(Agent drifter)
    {
        if (drifter.Assignment is not { IsIdleProject: false } job) return;
        if (!_tasks.TryGetValue(drifter, out var seen) || seen.Job != job || seen.Task != job.ActiveTaskIndex)
            _tasks[drifter] = (job, job.ActiveTaskIndex, Clock.Now);
        else if (Clock.Now - seen.Since > TimeManager.CycleDuration)
            _stuck.Add($"{drifter.Name} stood in task {seen.Task} of '{job.Project}' for a whole day");
    }

    [Audit]
    public IEnumerable<string> NobodyIsStuck() => _stuck;
}
