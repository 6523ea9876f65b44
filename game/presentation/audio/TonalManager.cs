/*
 * Writes volumes straight to the four sound buses and keeps none itself, either one for each bus
 * from AudioPlayerData or the same number for all.
 */
namespace WrackleGame;

/// <summary>The volumes that the player sets.</summary>
public static class TonalManager
{
    public static void ApplyAudioPlayerData(AudioPlayerData data)
    {
        SetMasterVolume(data.MasterVolume);
        SetMusicVolume(data.MusicVolume);
        SetUIVolume(data.UIVolume);
        SetSFXVolume(data.SFXVolume);
    }

    /// <summary>
    /// Master gets the number too, beside the three buses for music, interface and effects.
    /// </summary>
    public static void SetAllVolumeLevels(float volume)
    {
        SetMasterVolume(volume);
        SetMusicVolume(volume);
        SetUIVolume(volume);
        SetSFXVolume(volume);
    }

    /// <summary>
    /// These setters neither clamp nor check, so the caller answers for the range.
    /// </summary>
    public static void SetMasterVolume(float volume) => Sounds.Bus(SoundBusKind.Master).Volume = volume;
    public static void SetMusicVolume(float volume) => Sounds.Bus(SoundBusKind.Music).Volume = volume;
    public static void SetUIVolume(float volume) => Sounds.Bus(SoundBusKind.Ui).Volume = volume;
    public static void SetSFXVolume(float volume) => Sounds.Bus(SoundBusKind.Sfx).Volume = volume;
}
