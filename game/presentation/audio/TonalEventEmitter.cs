namespace WrackleGame;

/// <summary>Plays sounds on its object and remembers each, so that a loop can be paused, stopped and asked for.</summary>
public class TonalEventEmitter : Component
{
    readonly Dictionary<SoundEvent, TonalEvent> _events = [];

    // Started by Play and not by Emit.
    readonly HashSet<TonalEvent> _stoppedTogether = [];

    protected override void OnDestroyed()
    {
        foreach (var sound in _events.Values) sound.Dispose();
    }

    /// <summary>Starts a sound that goes on until it is stopped by name, such as a machine at work.</summary>
    public bool Emit(SoundEvent? sound, SceneObject? source = null)
    {
        if (sound is null) return false;
        if (!_events.TryGetValue(sound, out var known)) _events[sound] = known = new(sound);
        return known.Start(source.OrNull() ?? SceneObject);
    }

    /// <summary>Starts a sound that also ends with <see cref="Stop()"/>.</summary>
    public bool Play(SoundEvent? sound, SceneObject? source = null)
    {
        if (!Emit(sound, source)) return false;
        _stoppedTogether.Add(_events[sound!]);
        return true;
    }

    public bool StopAllAndPlay(SoundEvent? sound, SceneObject? source = null)
    {
        Stop();
        return Play(sound, source);
    }

    public void Stop()
    {
        foreach (var sound in _stoppedTogether) sound.Stop();
    }

    public void Stop(SoundEvent? sound) => Find(sound)?.Stop();

    public void Pause(SoundEvent? sound) => Find(sound)?.Pause();

    public bool ReturnIsPlaying(SoundEvent? sound) => Find(sound)?.ReturnIsPlaying() ?? false;

    TonalEvent? Find(SoundEvent? sound) => sound is null ? null : _events.GetValueOrDefault(sound);
}
