namespace WrackleGame;

/// <summary>A note on the chart. At the edge of the screen it stands aside of what it names, so that it is read whole.</summary>
public sealed class WorldMapNote : UiElement
{
    /// <summary>Pixels to the edge.</summary>
    const float Gap = 8;

    Vector2 _home;

    protected override void OnCreated() => _home = RectTransform.AnchoredPosition;

    protected override void OnLateFrame()
    {
        RectTransform.AnchoredPosition = _home;
        var camera = WorldMapManager.WorldMap!.WorldCameraController.Camera;
        var isInWorld = Canvas is { Root.Space: CanvasSpace.World };
        var (left, right) = (ScreenX(RectTransform.Rect.Min), ScreenX(RectTransform.Rect.Max));
        var aside = MathF.Max(0, Gap - left) - MathF.Max(0, right + Gap - camera.PixelSize.X);
        if (aside == 0 || right <= left) return;
        RectTransform.AnchoredPosition = _home + Vector2.UnitX * (aside * RectTransform.Rect.Width / (right - left));

        float ScreenX(Vector2 corner)
        {
            var place = RectTransform.ToWorld(new(corner, 0));
            return isInWorld ? camera.WorldToScreen(place).X : place.X;
        }
    }
}
