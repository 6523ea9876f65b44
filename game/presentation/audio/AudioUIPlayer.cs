namespace WrackleGame;

/// <summary>The sound of one button or toggle: a click, unless it says another one.</summary>
public sealed class AudioUIPlayer : Component
{
    [Authored(Default = "ui_click")] SoundEvent _sound = null!;

    // A UIInteractable plays it itself, also for its shortcut.
    protected override void OnCreated()
    {
        if (TryGet<UIInteractable>(out _)) return;
        Get<Button>()?.Clicked.Add(Play);
        Get<Toggle>()?.ValueChanged.Add(_ => Play());
    }

    public void Play() => AudioManager.PlayOneShot(_sound);
}
