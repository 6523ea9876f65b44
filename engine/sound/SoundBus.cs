namespace Keel;

public enum SoundBusKind { Master, Music, Sfx, Ui }

/// <summary>A volume that the player sets for many sounds at once.</summary>
public sealed class SoundBus(SoundBusKind kind)
{
    float _volume = 1;

    public string Path { get; } = "vca:/" + kind.ToString().ToLowerInvariant();

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set => _volume = value.Clamp01();
    }
}
