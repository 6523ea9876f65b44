/*
 * Adds pointer and button handling to the counter slot: entering and leaving set one of two
 * authored scales, and a click dispatches an event with the kind's guide identifier.
 */
namespace WrackleGame;

/// <summary>Grows under the pointer; its button opens the kind's page in the survival guide.</summary>
public sealed class LinkableItemCounterSlot : ItemCounterSlot, IPointerEnterHandler, IPointerExitHandler
{
    [Authored] float _defaultScale = 1;
    [Authored] float _hoverScale = 1.2f;

    protected override void OnCreated() => Get<Button>()?.Clicked.Add(SelectInSurvivalGuide);

    public void SelectInSurvivalGuide()
    {
        // A slot that was only ever given a picture has no kind, so its button does nothing.
        if (ItemProperties is { } kind) StringEvent.Dispatch(GameEventType.OpenSurvivalGuidePage, kind.SurvivalGuideIdentifier);
    }

    public void OnPointerEnter(PointerEvent e) => Transform.LocalScale = new(_hoverScale);

    public void OnPointerExit(PointerEvent e) => Transform.LocalScale = new(_defaultScale);
}
