using System.Collections;

namespace WrackleGame;

/// <summary>Says for a moment that a save has reached the disk; those that the player asked for can be heard too.</summary>
public sealed class SaveNotice : UiElement
{
    const float ShownSeconds = 2.5f, FadeSeconds = 0.3f;

    [Authored] Label _text = null!;
    [Authored] SoundEvent? _sound;

    Routine? _showing;

    protected override void OnEnabled()
    {
        Get<CanvasGroup>()!.Alpha = 0;
        GameEventDispatcher.AddListener(GameEventType.SaveAdded, OnSaved);
        GameEventDispatcher.AddListener(GameEventType.SaveOverwritten, OnSaved);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.SaveAdded, OnSaved);
        GameEventDispatcher.RemoveListener(GameEventType.SaveOverwritten, OnSaved);
    }

    void OnSaved(GameEvent? gameEvent)
    {
        var isManual = gameEvent is SaveEvent { Save.Type: SaveType.Manual };
        _text.Term = new(isManual ? "Save_Done" : "Save_AutosaveDone");
        if (isManual) AudioManager.PlayOneShot(_sound);
        _showing?.Stop();
        _showing = StartRoutine(Show(Get<CanvasGroup>()!));
    }

    static IEnumerator Show(CanvasGroup group)
    {
        for (var time = 0f; time < ShownSeconds; time += Clock.UnscaledDelta)
        {
            while (UIManager.IsSceneShown) yield return null;
            group.Alpha = (MathF.Min(time, ShownSeconds - time) / FadeSeconds).Clamp01();
            yield return null;
        }
        group.Alpha = 0;
    }
}
