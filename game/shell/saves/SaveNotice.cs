using System.Collections;

namespace WrackleGame;

/// <summary>
/// Says for a moment that a save has reached the disk. Who asked for one hears it too, and at once; the game's own are told when
/// the story's scenes are over.
/// </summary>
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
        var isByHand = gameEvent is SaveEvent { Save.Type: SaveType.Manual };
        _text.Term = new(isByHand ? "Save_Done" : "Save_AutosaveDone");
        if (isByHand) AudioManager.PlayOneShot(_sound);
        _showing?.Stop();
        _showing = StartRoutine(Show(Get<CanvasGroup>()!, waitsForScene: !isByHand));
    }

    static IEnumerator Show(CanvasGroup group, bool waitsForScene)
    {
        for (var time = 0f; time < ShownSeconds; time += Clock.UnscaledDelta)
        {
            while (waitsForScene && WrackleInputManager.Front >= Front.Talk) yield return null;
            group.Alpha = (MathF.Min(time, ShownSeconds - time) / FadeSeconds).Clamp01();
            yield return null;
        }
        group.Alpha = 0;
    }
}
