namespace WrackleGame;

public sealed class AudioSettingsPanel : SettingsPanel
{
    [Authored] Slider _masterVolumeSlider = null!;
    [Authored] Slider _musicVolumeSlider = null!;
    [Authored] Slider _soundEffectsVolumeSlider = null!;
    [Authored] Slider _uiVolumeSlider = null!;
    /// <summary>Both fall silent while nobody does anything: these let the player hear what he sets.</summary>
    [Authored] SoundEvent _soundEffectsSample = null!;
    [Authored] SoundEvent _uiSample = null!;

    AudioPlayerData _audioData = new();

    public override void Load(Settings settings)
    {
        _audioData = settings.AudioPlayerData;
        Show(_masterVolumeSlider, _audioData.MasterVolume);
        Show(_musicVolumeSlider, _audioData.MusicVolume);
        Show(_soundEffectsVolumeSlider, _audioData.SFXVolume);
        Show(_uiVolumeSlider, _audioData.UIVolume);
    }

    protected override void Reset() => _audioData.ResetSettings(Settings.UsualVolume);

    protected override void OnCreated()
    {
        Set(_masterVolumeSlider, volume => _audioData.MasterVolume = volume);
        Set(_musicVolumeSlider, volume => _audioData.MusicVolume = volume);
        Set(_soundEffectsVolumeSlider, volume => _audioData.SFXVolume = volume, _soundEffectsSample);
        Set(_uiVolumeSlider, volume => _audioData.UIVolume = volume, _uiSample);
    }

    void Set(Slider slider, Action<float> set, SoundEvent? sample = null) => Follow(slider, value =>
    {
        set(value / 100);
        TonalManager.ApplyAudioPlayerData(_audioData);
        AudioManager.PlayOneShot(sample);
    });

    static void Show(Slider slider, float volume) => slider.SetValueWithoutNotify(volume * 100);
}
