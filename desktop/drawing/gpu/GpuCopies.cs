using System.Runtime.CompilerServices;

namespace WrackleDesktop;

/// <summary>What the graphics card keeps for things of the game, for as long as anybody else holds those things.</summary>
sealed class GpuCopies<TThing, TCopy>(Func<TCopy> make, Action<TCopy> delete) : IDisposable
    where TThing : class where TCopy : class
{
    readonly ConditionalWeakTable<TThing, TCopy> _byThing = [];
    readonly List<(WeakReference<TThing> Thing, TCopy Copy)> _all = [];

    public TCopy Of(TThing thing)
    {
        if (_byThing.TryGetValue(thing, out var copy)) return copy;
        RemoveForgotten();
        _byThing.Add(thing, copy = make());
        _all.Add((new(thing), copy));
        return copy;
    }

    void RemoveForgotten()
    {
        for (var i = _all.Count - 1; i >= 0; i--)
        {
            if (_all[i].Thing.TryGetTarget(out _)) continue;
            delete(_all[i].Copy);
            _all.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (var (_, copy) in _all) delete(copy);
        _all.Clear();
    }
}
