using System.Collections;

namespace WrackleGame;

/// <summary>
/// Says for a moment that a save has reached the disk, or why there is none. Who asked for one hears it too, and is answered at
/// once; the game's own are told when the story's scenes are over.
/// </summary>
public sealed class SaveNotice : UiElement
{
    const float ShownSeconds = 2.5f, FadeSeconds = 0.3f;

    [Authored] Label _text = null!;
    /// <summary>The tick.</summary>
    [Authored] SceneObject _sign = null!;
    [Authored] SoundEvent? _sound, _refusedSound;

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

    public static void Refuse(TermRef reason)
    {
        if (Scenes.FindFirst<SaveNotice>().OrNull() is { } notice) notice.Show(reason, notice._refusedSound, isSaved: false);
    }

    void OnSaved(GameEvent? gameEvent)
    {
        if (gameEvent is SaveEvent { Save.Type: SaveType.Manual }) Show(new("Save_Done"), _sound, isSaved: true);
        else Show(new("Save_AutosaveDone"), sound: null, isSaved: true, waitsForScene: true);
    }

    void Show(TermRef text, SoundEvent? sound, bool isSaved, bool waitsForScene = false)
    {
        _text.Term = text;
        _sign.SetActive(isSaved);
        AudioManager.PlayOneShot(sound);
        _showing?.Stop();
        _showing = StartRoutine(Show(Get<CanvasGroup>()!, waitsForScene));
    }

    static IEnumerator Show(CanvasGroup group, bool waitsForScene)
    {
        for (var time = 0f; time < ShownSeconds; time += Clock.UnscaledDelta)
        {
            while (waitsForScene && UIManager.IsSceneShown) yield return null;
            group.Alpha = (MathF.Min(time, ShownSeconds - time) / FadeSeconds).Clamp01();
            yield return null;
        }
        group.Alpha = 0;
    }
}
