namespace WrackleGame;

public interface IUpdateManagerUpdateTarget
{
    void UpdateManager_Update(float deltaTime, int frame);
}

public interface IUpdateManagerLateUpdateTarget
{
    void UpdateManager_LateUpdate();
}

public interface IUpdateManagerFixedUpdateTarget
{
    void UpdateManager_FixedUpdate();
}

/// <summary>
/// Gives frame and physics steps to targets that aren't components. They are called in the order of registering, by their place
/// in the list: who registers meanwhile is called in the same pass, and who follows one that leaves is passed over once.
/// </summary>
public sealed class UpdateManager : Component
{
    readonly List<IUpdateManagerUpdateTarget> _updateTargets = [];
    readonly List<IUpdateManagerLateUpdateTarget> _lateUpdateTargets = [];
    readonly List<IUpdateManagerFixedUpdateTarget> _fixedUpdateTargets = [];

    public void Initialize()
    {
        _updateTargets.EnsureCapacity(1000);
        _lateUpdateTargets.EnsureCapacity(1000);
        _fixedUpdateTargets.EnsureCapacity(1000);
    }

    public void RegisterUpdateTarget(IUpdateManagerUpdateTarget target) => _updateTargets.Add(target);

    public void RegisterLateUpdateTarget(IUpdateManagerLateUpdateTarget target) => _lateUpdateTargets.Add(target);

    public void RegisterFixedUpdateTarget(IUpdateManagerFixedUpdateTarget target) => _fixedUpdateTargets.Add(target);

    public void UnregisterUpdateTarget(IUpdateManagerUpdateTarget target) => _updateTargets.Remove(target);

    public void UnregisterLateUpdateTarget(IUpdateManagerLateUpdateTarget target) => _lateUpdateTargets.Remove(target);

    public void UnregisterFixedUpdateTarget(IUpdateManagerFixedUpdateTarget target) => _fixedUpdateTargets.Remove(target);

    protected override void OnFrame() =>
        CallAll(_updateTargets, target => target.UpdateManager_Update(Clock.Delta, Frame.Number));

    protected override void OnLateFrame() => CallAll(_lateUpdateTargets, target => target.UpdateManager_LateUpdate());

    protected override void OnPhysicsStep() => CallAll(_fixedUpdateTargets, target => target.UpdateManager_FixedUpdate());

    static void CallAll<T>(List<T> targets, Action<T> call) where T : class
    {
        for (var i = 0; i < targets.Count; i++)
        {
            var target = targets[i];
            if (target is IAlive { IsAlive: false }) continue;
            try { call(target); }
            catch (Exception error) { Log.Exception(error, target); }
        }
    }
}
