namespace WrackleGame;

/// <summary>What is heard and seen at a clip's marker: a hammer's blow and its dust.</summary>
public sealed class AnimationEventHelperProperties : Asset
{
    [Authored] public SoundEvent? AudioProperties;

    /// <summary>Chance picks one of them.</summary>
    [Authored] public ParticleController[] ParticleControllers = [];
    [Authored] public Vector3 Offset;

    /// <summary>The particles' source follows the figure.</summary>
    [Authored] public bool TrackTransform;
}

/// <summary>Plays the sounds and particles that the markers of the animator on this object name as their asset.</summary>
public sealed class AnimationEventHelper : Component
{
    // Chance of its own: a clip's dust must not move the dice of the world.
    static readonly PerProcess<Dice> Chance = new(() => new(3));

    /// <summary>For the markers of these names that name no asset.</summary>
    [Authored(Default = "step_on_deck")] AnimationEventHelperProperties? _step;
    [Authored(Default = "swim_stroke")] AnimationEventHelperProperties? _stroke;
    [Authored(Default = "hammer_blow")] AnimationEventHelperProperties? _hit;
    [Authored(Default = "dive_splash")] AnimationEventHelperProperties? _splash;

    protected override void OnCreated() => Get<Animator>()?.MarkerPassed.Add(OnMarkerPassed);

    public void TriggerObject(AnimationEventHelperProperties properties)
    {
        AudioManager.Play(properties.AudioProperties, Transform);
        if (properties.ParticleControllers is not { Length: > 0 } effects) return;
        var template = effects[Chance.Value.Range(0, effects.Length)];
        if (properties.TrackTransform) ParticleController.Spawn(template, Transform, properties.Offset);
        else ParticleController.Spawn(template, Transform.Position + Transform.DirectionToWorld(properties.Offset),
            Transform.Rotation);
    }

    void OnMarkerPassed(ClipMarker marker)
    {
        var asset = marker.Asset ?? marker.Name switch
        {
            "Step" => _step,
            "Stroke" => _stroke,
            "Hit" => _hit,
            "Splash" => _splash,
            _ => null,
        };
        if (asset is AnimationEventHelperProperties properties) TriggerObject(properties);
        else if (asset is SoundEvent sound) AudioManager.Play(sound, Transform);
    }
}
