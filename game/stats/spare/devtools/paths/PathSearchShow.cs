namespace WrackleGame;

/// <summary>Steps through a swimmer's search around the rocks, again and again. Space holds it; N then steps by hand.</summary>
public sealed class PathSearchShow : Component
{
    [Authored] Navigator _swimmer = null!;
    [Authored] Target _target = null!;
    [Authored] Obstacle[] _rocks = [];

    bool _isHeld;

    protected override void OnStarted()
    {
        foreach (var rock in _rocks) rock.Initialize();
        _swimmer.PlaceAt(_swimmer.Position);
    }

    protected override void OnFrame()
    {
        _isHeld ^= Keyboard.WentDown(Key.Space);
        if (_isHeld && !Keyboard.WentDown(Key.N)) return;
        var debugger = Pathfinder.Instance!.ReturnDebugPathfinder();
        if (debugger.IsDebugging) debugger.MoveNextNode();
        else debugger.DebugPath(_swimmer, _target);
    }
}
