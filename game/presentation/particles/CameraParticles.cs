/*
 * Chooses particles by the type of the region under the townheart, not under the camera. Enabling
 * it subscribes to TownheartMoved and picks at once, and each later event picks again. ShowRegion
 * selects the wanted set, and Play changes over to it from the set kept in _playing.
 */
namespace WrackleGame;

/// <summary>What drifts through the air around the camera in each kind of region: leaves, pollen, ash.</summary>
public sealed class CameraParticles : SceneBehaviour
{
    public sealed class RegionParticleSystem
    {
        [Authored] public WorldRegionType[] Regions = [];
        [Authored] public Particles[] ParticleSystems = [];
    }

    /// <summary>The first that names the region counts.</summary>
    [Authored] RegionParticleSystem[] _regionParticleSystems = [];
    [Authored] Particles _fallbackParticleSystem = null!;

    Particles[] _playing = [];

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, ShowRegion);
        ShowRegion(null);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.TownheartMoved, ShowRegion);
        // Stops what plays and empties _playing, so that enabling again starts the particles
        // afresh.
        Play([]);
    }

    void ShowRegion(GameEvent? gameEvent)
    {
        WorldManager.TryReturnRegionContainingWorldPosition(out var underTown, WorldManager.TownheartWorldPosition);
        var region = underTown?.Type ?? WorldRegionType.None;
        var entry = Array.Find(_regionParticleSystems, candidate => candidate.Regions.Contains(region));
        // Outside any region the fallback plays without a warning.
        if (entry is null && region != WorldRegionType.None)
            Log.Warning($"No particle system set for region '{region}', using fallback.", this);
        Play(entry?.ParticleSystems ?? [_fallbackParticleSystem]);
    }

    /// <summary>What plays already goes on undisturbed.</summary>
    void Play(Particles[] wanted)
    {
        // With A and B playing and B and C wanted, A stops, C starts and B is left alone.
        foreach (var particles in _playing.Except(wanted)) particles.Stop();
        foreach (var particles in wanted.Except(_playing)) particles.Play();
        _playing = wanted;
    }
}
