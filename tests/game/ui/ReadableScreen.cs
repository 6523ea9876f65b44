namespace Wrackle.Tests;

/// <summary>What any player may expect of any screen: that all of it is there, and that he can read it.</summary>
static class ReadableScreen
{
    public static List<string> Faults()
    {
        var faults = new List<string>();
        Span<Vector3> corners = stackalloc Vector3[4];
        foreach (var control in Selectable.All)
        {
            control.RectTransform.GetWorldCorners(corners);
            var isInside = corners[0].X >= 0 && corners[0].Y >= 0 && corners[2].X <= Screen.Size.X
                && corners[2].Y <= Screen.Size.Y;
            if (!isInside && control.GetInParents<ScrollView>() is not { }) faults.Add($"{PathOf(control)} is cut off");
        }
        foreach (var label in Scenes.FindAll<Label>())
        {
            var pixels = label.Style.Size * label.Canvas!.ScaleFactor;
            if (pixels < 9) faults.Add($"{PathOf(label)} has letters of {pixels:F1} pixels");
            if (ContrastOf(label) is < 4.5f and var contrast) faults.Add($"{PathOf(label)} has a contrast of {contrast:F1}");
        }
        return faults;
    }

    /// <summary>
    /// Against its own border, else against the nearest box behind it. What is locked may be pale, and a press is short.
    /// </summary>
    static float? ContrastOf(Label label)
    {
        var style = label.Style;
        var color = style.Color * label.Color * (label.Ink?.Color ?? Color.White);
        if (label.GetInParents<Selectable>() is { TargetGraphic: Image { Look: Look.Disabled or Look.Pressed } }) return null;
        if (style.BorderWidth > 0) return Contrast(color, style.Border);
        for (var at = label.Transform; at is { }; at = at.Parent)
            if (at.SceneObject.Get<Image>() is { Style: { } box } image && box.For(image.Look).Box.Fill is { A: > 0.5f } fill)
                return Contrast(color, fill);
        return null;
    }

    static float Contrast(Color a, Color b)
    {
        var (one, other) = (Light(a), Light(b));
        return (MathF.Max(one, other) + 0.05f) / (MathF.Min(one, other) + 0.05f);
    }

    static float Light(Color color) => Vector4.Dot(color.ToLinear(), new(0.2126f, 0.7152f, 0.0722f, 0));

    public static string PathOf(Component component)
    {
        var path = component.Name;
        for (var at = component.Transform.Parent; at is { }; at = at.Parent) path = $"{at.SceneObject.Name}/{path}";
        return path;
    }
}
