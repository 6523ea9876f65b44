namespace WrackleGame;

/// <summary>The star kettle shines while it delivers. It comes to life with a flare, a sound and a notice.</summary>
public sealed class StarKettle : SceneBehaviour
{
    [Authored] SceneObject _glow = null!;
    [Authored] Timeline _flare = null!;
    [Authored] SoundEvent? _startSound;
    [Authored] NotificationProperties _notice = null!;

    protected override void OnCreated()
    {
        var generator = Get<EnergyGenerator>()!;
        generator.OnStartGenerating.Add(LightUp);
        generator.OnStopGenerating.Add(() => _glow.SetActive(false));
    }

    void LightUp()
    {
        _glow.SetActive(true);
        // A loaded one has long been alight.
        if (LoadingScreen.IsLoading) return;
        _flare.Play();
        AudioManager.PlayOneShot(_startSound);
        NotificationHandler.AddNotification(_notice, SceneObject, ObjectType.Buildable);
    }
}
