using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Where a drifter is seen.</summary>
public enum DrifterLookCamera { Main = 0, DynamicPortrait = 1, StaticPortrait = 2 }

/// <summary>An effect that belongs to a look, such as the fumes of a disease.</summary>
public sealed class DrifterLookParticleSystem
{
    [Authored] string _parent = "";
    [Authored] Dictionary<DrifterLookCamera, Particles> _particleSystems = [];

    /// <summary>The path of a part below the rig.</summary>
    public string Parent => _parent;

    public bool TryReturnParticleSystemPrefab(DrifterLookCamera camera, [NotNullWhen(true)] out Particles? template) =>
        _particleSystems.TryGetValue(camera, out template);
}
