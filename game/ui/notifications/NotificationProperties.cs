namespace WrackleGame;

/// <summary>A kind of notice.</summary>
public class NotificationProperties : PersistentProperties
{
    /// <summary>Its placeholders are filled in by the notice's target.</summary>
    [Authored("text")] TermRef _localizedDescription;
    [Authored] string _fallbackDescription = "";
    [Authored] Sprite? _icon;
    [Authored] SoundEvent? _audio;
    /// <summary>Heard, never logged.</summary>
    [Authored] bool _audioOnly;
    /// <summary>Seconds of play in the log; 0 is as long as the log allows.</summary>
    [Authored] float _expiration;
    [Authored] bool _closeOnInteraction = true;

    public override Types Type => Types.NotificationProperties;

    public string LocalizedDescription => _localizedDescription.GetOrDefault(_fallbackDescription);
    public Sprite? Icon => _icon;
    public SoundEvent? Audio => _audio;
    public bool AudioOnly => _audioOnly;
    public float Expiration => _expiration;
    public bool CloseOnInteraction => _closeOnInteraction;
}
