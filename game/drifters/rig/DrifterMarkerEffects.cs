namespace WrackleGame;

/// <summary>What is heard and seen at the moments of a drifter's clips: steps, strokes, blows.</summary>
public sealed class DrifterMarkerEffects : Component
{
    [Authored] Animator _animator = null!;
    [Authored] AnimationEventHelper _helper = null!;

    /// <summary>By the marker's name.</summary>
    [Authored] Dictionary<string, AnimationEventHelperProperties> _markers = [];

    /// <summary>What the marker "Hit" is, by the animator's state.</summary>
    [Authored] Dictionary<string, AnimationEventHelperProperties> _hits = [];

    protected override void OnStarted()
    {
        if (GetInParents<Agent>().Exists()) _animator.MarkerPassed.Add(OnMarker);
    }

    void OnMarker(ClipMarker marker)
    {
        if (marker.Asset is not null) return;
        var effect = marker.Name == "Hit"
            ? _hits.GetValueOrDefault(_animator.StateName)
            : _markers.GetValueOrDefault(marker.Name);
        if (effect is not null) _helper.TriggerObject(effect);
    }
}
