namespace WrackleGame;

/// <summary>Volumes from 0 to 1.</summary>
public sealed class AudioPlayerData
{
    public bool Tonal = true;
    public float MasterVolume = 0.8f;
    public float MusicVolume = 0.8f;
    public float UIVolume = 0.8f;
    public float SFXVolume = 0.8f;

    public void ResetSettings(float volume) => MasterVolume = MusicVolume = UIVolume = SFXVolume = volume;
}
