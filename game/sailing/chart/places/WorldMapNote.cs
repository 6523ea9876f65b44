namespace WrackleGame;

/// <summary>
/// A note on the chart. It stands aside of what it names at the edge of the screen, and on its other side or beside a board or a
/// course's cost that would cover it, so that it is read whole.
/// </summary>
public sealed class WorldMapNote : UiElement
{
    /// <summary>Pixels to the edge.</summary>
    const float Gap = 8;

    /// <summary>In widths of the note, the nearest first.</summary>
    static readonly float[] Asides = [0, 0.25f, -0.25f, 0.5f, -0.5f, 0.75f, -0.75f, 1, -1];

    Vector2 _home;

    Rect Area => View.ReturnScreenArea(RectTransform);

    static WorldMapCameraController View => WorldMapManager.WorldMap!.WorldCameraController;

    protected override void OnCreated() => _home = RectTransform.AnchoredPosition;

    protected override void OnLateFrame()
    {
        var canvas = GameManager.UIManager!.WorldMapCanvas!;
        foreach (var aside in Asides)
            foreach (var height in new[] { _home.Y, -_home.Y })
            {
                PlaceAt(new(_home.X + aside * RectTransform.Rect.Width, height));
                if (!canvas.IsUnderBoard(Area) && !canvas.HasCostIn(Area)) return;
            }
        PlaceAt(_home);
    }

    void PlaceAt(Vector2 place)
    {
        RectTransform.AnchoredPosition = place;
        var area = Area;
        var aside = MathF.Max(0, Gap - area.Min.X) - MathF.Max(0, area.Max.X + Gap - View.Camera.PixelSize.X);
        if (aside == 0 || area.Width <= 0) return;
        RectTransform.AnchoredPosition += Vector2.UnitX * (aside * RectTransform.Rect.Width / area.Width);
    }
}
