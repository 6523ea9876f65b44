namespace WrackleGame;

/// <summary>
/// A figure in the ending's pictures that one of the player's drifters plays. Without one it keeps its own look.
/// </summary>
public sealed class EndingRole : Component
{
    /// <summary>Left out: the drifter with that many others longer aboard.</summary>
    [Authored] AgentProfile? _profile;
    [Authored] int _seniority;

    protected override void OnStarted()
    {
        var crew = Arrival.Latest?.Crew ?? [];
        var player = _profile is null ? crew.ElementAtOrDefault(_seniority) : crew.FirstOrDefault(one => one.Profile == _profile);
        player?.Look.RigPrefab.DressStandIn(Get<ModelView>()!, player.Look, player.LookIndices);
    }
}
