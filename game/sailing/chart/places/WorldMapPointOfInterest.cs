using System.Collections;

namespace WrackleGame;

/// <summary>The piece of a place on the chart. It shows nothing until the place is known.</summary>
public abstract class WorldMapPointOfInterest : Component
{
    [Authored] SceneObject _content = null!;
    [Authored] WorldMapReveal? _reveal;

    public ISpawner Spawner { get; private set; } = null!;
    public bool IsActive => _content.ActiveSelf;

    /// <summary>On the card of a course that leads there.</summary>
    public abstract string NameAndNews { get; }

    protected Transform Content => _content.Transform;

    /// <summary>Still on its way to where it will lie.</summary>
    public bool IsArriving { get; private set; }

    protected void Initialize(ISpawner spawner)
    {
        Spawner = spawner;
        _content.SetActive(spawner.ScoutingState == ScoutingState.Scouted);
        spawner.UpdatedEvent.Add(OnSpawnerUpdated);
        _reveal.OrNull()?.Initialize(this);
    }

    public void Activate() => _content.SetActive(true);

    /// <summary>Whether it has an effect of its own to appear with; that is then made ready.</summary>
    public bool InitializeReveal() => IsArriving = _reveal.Exists() && _reveal.InitializeReveal(this);

    public void Arrive()
    {
        IsArriving = false;
        Spawner.ClearFogOfWar();
    }

    public IEnumerator RevealRoutine()
    {
        Activate();
        if (_reveal.Exists()) yield return _reveal.Reveal(this);
    }

    /// <summary>Whether drifters would get there from a town at that place.</summary>
    public abstract bool IsInReachFrom(Vector3 town);

    protected abstract void OnSpawnerUpdated(ISpawner spawner);
}
