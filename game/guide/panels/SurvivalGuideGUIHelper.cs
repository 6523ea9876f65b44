namespace WrackleGame;

/// <summary>On a cost in any panel: a click opens the page of the item that its tooltip names.</summary>
public sealed class SurvivalGuideGUIHelper : Component, IPointerClickHandler
{
    public static void OpenSurvivalGuidePage(string link) => StringEvent.Dispatch(GameEventType.OpenSurvivalGuidePage, link);

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left && Get<ItemTooltip>()?.ItemProperties is { IsSuperItem: false } kind)
            OpenSurvivalGuidePage(kind.SurvivalGuideIdentifier);
    }
}
