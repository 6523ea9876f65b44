namespace WrackleGame;

/// <summary>The emitter of the interface, for sounds that last as long as a button is held.</summary>
public sealed class TonalUIEventEmitter : TonalEventEmitter
{
    static readonly PerScene<TonalUIEventEmitter?> Current = new(() => null);

    public static TonalUIEventEmitter GetInstance() =>
        Current.Value.OrNull() ?? (Current.Value = new SceneObject("Interface sounds").Add<TonalUIEventEmitter>());

    /// <summary>A loop that plays is left alone; a one-shot always plays.</summary>
    public static bool PlayAudioClipProperties(SoundEvent? sound) =>
        sound is not null && (sound.IsOneShot || !GetInstance().ReturnIsPlaying(sound)) && GetInstance().Play(sound);

    public static void PauseAudioClipProperties(SoundEvent? sound)
    {
        if (sound is { IsOneShot: false }) GetInstance().Pause(sound);
    }

    public static void StopAudioClipProperties(SoundEvent? sound)
    {
        if (sound is { IsOneShot: false }) GetInstance().Stop(sound);
    }

    /// <summary>Not while it still plays, so it may be asked for in every frame.</summary>
    public static bool PlayEventReferenceUnique(SoundEvent? sound) =>
        !GetInstance().ReturnIsPlaying(sound) && GetInstance().Emit(sound);

    public static void StopEventReference(SoundEvent? sound) => GetInstance().Stop(sound);
}
