namespace WrackleGame;

/// <summary>Plays what accompanies a running game, and the sounds of no particular object.</summary>
public sealed class AudioManager : SceneBehaviour
{
    const string TimeOfDay = "time_of_day", Zoom = "zoom";

    public void Initialize()
    {
        if (GameSettings.Instance?.AudioSettings is not { } settings) return;
        if (ApplicationSettings.Instance is { PlayMusic: true }) Sounds.Play(settings.GameMusic);
        foreach (var ambience in settings.GameAmbience) Sounds.Play(ambience);
    }

    /// <summary>At the source's place, or everywhere alike.</summary>
    public static void PlayOneShot(SoundEvent? sound, Transform? source = null) =>
        Sounds.Play(sound, source.OrNull()?.Position ?? Vector3.Zero);

    /// <summary>1 is noon.</summary>
    public static void SetDayTimeParameter(float value) => Sounds.SetParameter(TimeOfDay, 1 - value);

    /// <summary>1 is the farthest view.</summary>
    public static void SetZoomLevelParameter(float level) => Sounds.SetParameter(Zoom, 1 - level);
}
