/*
 * Inspects the controls and labels of whatever screen is up and returns one sentence per fault, or
 * an empty list. Faults checks that controls lie on the screen, that letters are at least 9 pixels
 * high and that contrast reaches 4.5. For the contrast, ContrastOf finds the ground behind a
 * label, ColorsOf lists the colours its text uses, and the worst pair counts.
 */
using System.Text.RegularExpressions;

namespace Wrackle.Tests;

/// <summary>What any player may expect of any screen: that all of it is there, and that he can read it.</summary>
static partial class ReadableScreen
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
            // Corner 0 is the lower left and corner 2 the upper right. A control in a scroll view
            // may lie outside, since it can be scrolled into sight.
            if (!isInside && control.GetInParents<ScrollView>() is not { }) faults.Add($"{PathOf(control)} is cut off");
        }
        foreach (var label in Scenes.FindAll<Label>())
        {
            // The canvas scale counts: size 12 at a scale of 0.7 gives 8.4 pixels and is reported.
            var pixels = label.Style.Size * label.Canvas!.ScaleFactor;
            if (pixels < 9) faults.Add($"{PathOf(label)} has letters of {pixels:F1} pixels");
            // A null contrast doesn't match the pattern, so a label without a measurable ground is
            // passed over.
            if (ContrastOf(label) is < 4.5f and var contrast) faults.Add($"{PathOf(label)} has a contrast of {contrast:F1}");
        }
        return faults;
    }

    /// <summary>
    /// Against its own border, else against the nearest box behind it. What is locked may be pale, and a press is short.
    /// </summary>
    static float? ContrastOf(Label label)
    {
        if (label.GetInParents<Selectable>() is { TargetGraphic: Image { Look: Look.Disabled or Look.Pressed } }) return null;
        if (label.Style.BorderWidth > 0) return WeakestOn(label.Style.Border);
        // The search starts at the label itself and climbs. Fills with an alpha of 0.5 or less are
        // skipped in favour of the next box up.
        for (var at = label.Transform; at is { }; at = at.Parent)
            if (at.SceneObject.Get<Image>() is { Style: { } box } image
                && box.For(image.Look).Box.Fill * image.Color * (image.Ink?.Color ?? Color.White) is { A: > 0.5f } fill)
                return WeakestOn(fill);
        return null;

        // Translucent text is first blended into the ground: white at alpha 0.5 on black is judged
        // as mid grey.
        float WeakestOn(Color ground) => ColorsOf(label).Min(color =>
            Contrast(Color.Lerp(ground, color, color.A).WithAlpha(1), ground));
    }

    /// <summary>Of the text, and of words in it that have a colour of their own but no ground.</summary>
    static IEnumerable<Color> ColorsOf(Label label)
    {
        var tint = label.Color * (label.Ink?.Color ?? Color.White);
        yield return label.Style.Color * tint;
        foreach (Match tag in ColorTag().Matches(label.Text))
        {
            var name = tag.Groups[1].Value;
            // A tag's name is tried as a style, then as an ink, then as a plain colour; an unknown
            // name yields nothing. A style with a box is left out, as it brings its own ground.
            if (Assets.TryGet<TextStyle>(name.Replace(' ', '_').ToLowerInvariant(), out var style))
            {
                if (style.Box is null) yield return style.Color * tint;
            }
            else if (Assets.TryGet<Ink>(name, out var ink)) yield return ink.Color * tint;
            else if (Color.TryParse(name, out var color)) yield return color * tint;
        }
    }

    [GeneratedRegex("<(?:color|style)=\"?([^\">]+)")]
    private static partial Regex ColorTag();

    /// <summary>
    /// The order of the two doesn't matter. Equal colours give 1, and black on white gives 1.05 /
    /// 0.05 = 21.
    /// </summary>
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
