namespace WrackleGame;

/// <summary>Volumes from 0 to 1.</summary>
public sealed class AudioPlayerData
{
    public bool Tonal = true;
    public float MasterVolume;
    public float MusicVolume;
    public float UIVolume;
    public float SFXVolume;

    public void ResetSettings(float volume) => MasterVolume = MusicVolume = UIVolume = SFXVolume = volume;
}
