namespace WrackleGame;

/// <summary>
/// A sound that its owner starts, pauses and stops. A loop plays once however often it is started; one-shots overlap.
/// </summary>
public sealed class TonalEvent(SoundEvent? sound)
{
    SoundInstance? _instance;

    /// <summary>False when there is no sound.</summary>
    public bool Start(SceneObject? source = null)
    {
        if (sound is null) return false;
        if (_instance is null || sound.IsOneShot) _instance = Sounds.Create(sound);
        if (source.Exists()) _instance.AttachTo(source);
        _instance.IsPaused = false;
        _instance.Start();
        return true;
    }

    public bool ReturnIsPlaying() => _instance is { IsPlaying: true };

    public void Pause(bool paused = true) => _instance?.IsPaused = paused;

    /// <summary>Goes on where it was paused; one that doesn't play is started if that is wanted.</summary>
    public void Unpause(bool start)
    {
        if (ReturnIsPlaying()) Pause(false);
        else if (start) Start();
    }

    public void Stop()
    {
        _instance?.Stop();
        _instance = null;
    }

    /// <summary>For an owner that ends: a loop ends with it, a one-shot plays to its end.</summary>
    public void Dispose()
    {
        if (sound is { IsOneShot: false }) Stop();
        Pause(false);
        _instance = null;
    }
}
