namespace Wrackle.Tests;

/// <summary>A text, picture or box as it stands on the screen now.</summary>
/// <param name="Graphic">What is drawn.</param>
/// <param name="Whole">In pixels; of a text only its lines.</param>
/// <param name="Shown">What the masks above leave of it.</param>
sealed record Sight(Graphic Graphic, Rect Whole, Rect Shown)
{
    public Transform Transform => Graphic.Transform;

    /// <summary>Pixels in a unit.</summary>
    public float Scale => Graphic.Canvas!.ScaleFactor;

    public bool IsInView => Shown is { Width: > 0, Height: > 0 };

    public string Path => field ??= ReadableScreen.PathOf(Graphic);

    public static List<Sight> All()
    {
        Ui.UpdateLayout();
        List<Sight> sights = [];
        foreach (var canvas in Ui.Canvases.Where(canvas => canvas is { IsRoot: true, Space: CanvasSpace.Screen }))
            Collect(canvas.RectTransform, DrawList.Everywhere.Area, sights);
        return sights;
    }

    static void Collect(RectTransform at, Rect clip, List<Sight> sights)
    {
        var part = at.SceneObject;
        if (!part.ActiveSelf || at.LocalScale.X == 0 || part.Get<Canvas>() is { Enabled: false }
            || part.Get<CanvasGroup>() is { Alpha: 0 }) return;
        if (part.Get<Graphic>() is { Enabled: true, Color.A: > 0 } graphic && AreaOf(graphic) is { } area)
        {
            var whole = OnScreen(at, area);
            sights.Add(new(graphic, whole, whole.Overlaps(clip) ? whole.Cut(clip) : default));
        }
        if (part.Get<Mask>() is { Enabled: true } mask) clip = clip.Cut(OnScreen(at, mask.Area));
        foreach (var child in at.Children)
            if (child is RectTransform below) Collect(below, clip, sights);
    }

    static Rect? AreaOf(Graphic graphic) => graphic switch
    {
        Label label when !string.IsNullOrWhiteSpace(label.Text) => label.TextRect,
        Image { Style: not null } or Image { ShownSprite: not null } or Image { Texture: not null } => graphic.RectTransform.Rect,
        _ => null,
    };

    static Rect OnScreen(RectTransform at, Rect area)
    {
        var (min, max) = (at.ToWorld(new(area.Min, 0)), at.ToWorld(new(area.Max, 0)));
        return Rect.Between(new(min.X, min.Y), new(max.X, max.Y));
    }
}
