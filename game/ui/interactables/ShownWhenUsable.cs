namespace WrackleGame;

/// <summary>Keeps a button out of its row until the town first has a use for it.</summary>
public sealed class ShownWhenUsable : Component
{
    [Authored] CanvasGroup _group = null!;
    [Authored] LayoutElement _place = null!;

    // It stays active while hidden, since its requirements must go on listening.
    protected override void OnCreated() => Show(false);

    protected override void OnLateFrame()
    {
        if (!Get<UIInteractable>()!.IsInteractable) return;
        Show(true);
        Enabled = false;
    }

    void Show(bool isShown)
    {
        _group.Alpha = isShown ? 1 : 0;
        _group.Interactable = _group.CatchesPointer = isShown;
        _place.IgnoresLayout = !isShown;
    }
}
