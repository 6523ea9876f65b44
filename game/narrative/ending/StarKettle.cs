/*
 * Follows the generator's start and stop events to switch the glow, and uses a saved flag to play
 * the flare, sound and notice only once per kettle.
 */
namespace WrackleGame;

/// <summary>The star kettle shines while it delivers. Its first energy comes with a flare, a sound and a notice.</summary>
public sealed class StarKettle : BuildableExtendableBase
{
    [Serializable]
    public sealed class PersistentData(StarKettle kettle) : IBuildableExtendablePersistentData
    {
        readonly bool _wasLit = kettle._wasLit;

        public void RestoreData(Buildable buildable)
        {
            // The flag must be back before the generator starts, or LightUp would play the
            // first-time effects again.
            if (buildable.TryReturnBuildableExtendable<StarKettle>(out var restored)) restored._wasLit = _wasLit;
        }
    }

    [Authored] SceneObject _glow = null!;
    [Authored] Timeline _flare = null!;
    [Authored] SoundEvent? _startSound;
    [Authored] NotificationProperties _notice = null!;

    bool _wasLit;

    protected override void OnCreated()
    {
        var generator = Get<EnergyGenerator>()!;
        generator.OnStartGenerating.Add(LightUp);
        generator.OnStopGenerating.Add(() => _glow.SetActive(false));
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new PersistentData(this);

    void LightUp()
    {
        _glow.SetActive(true);
        // Comes after the glow, so each later start still lights the kettle but skips the flare,
        // sound and notice.
        if (_wasLit) return;
        _wasLit = true;
        _flare.Play();
        AudioManager.PlayOneShot(_startSound);
        NotificationHandler.AddNotification(_notice, SceneObject, ObjectType.Buildable);
    }
}
