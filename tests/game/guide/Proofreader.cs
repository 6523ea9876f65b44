using System.Text.RegularExpressions;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Opens a page of the guide and says what a reader would stumble over.</summary>
static partial class Proofreader
{
    public static IEnumerable<string> FindFaults(SurvivalGuide guide, Page page)
    {
        var name = page is JSONPage written ? written.Path : page.ID;
        try { guide.Select(page.ID, addToStack: false); }
        catch (InvalidDataException error) { return [$"{name}: {error.Message}"]; }
        Ui.UpdateLayout();
        return FindFaultsOfShown(guide, page).Select(fault => $"{name}: {fault}");
    }

    static IEnumerable<string> FindFaultsOfShown(SurvivalGuide guide, Page page)
    {
        var sheet = page.Parent!;
        if (page.WidgetContainers.Count == 0) yield return "it shows nothing";
        if (Unfilled().IsMatch(page.Name)) yield return "its name isn't filled in";
        if (sheet.GetAllInChildren<GuidePicture>().Any(picture => picture.GetAllInChildren<Image>()[^1].Sprite is null))
            yield return "a picture is missing";

        var labels = sheet.GetAllInChildren<Label>();
        var links = labels.SelectMany(label => Link().Matches(label.Text)).Select(match => match.Groups[1].Value)
            .Concat(sheet.GetAllInChildren<LinkableSurvivalGuideWidget>().Select(widget => widget.Link))
            .Concat(sheet.GetAllInChildren<ItemCounterSlot>().Select(slot => slot.ItemProperties!.SurvivalGuideIdentifier));
        foreach (var link in links.Distinct().Where(link => !guide.HasPage(link))) yield return $"a link leads nowhere: {link}";

        foreach (var label in labels)
        {
            if (Unfilled().IsMatch(label.PlainText)) yield return $"'{label.PlainText}' isn't filled in";
            if (IsClipped(label, (RectTransform)sheet.Transform)) yield return $"'{label.PlainText}' is clipped";
            // The word between what a recipe makes and what it takes.
            if (label.Name == "From") continue;
            foreach (var word in label.PlainText.Split().Where(word => word.Any(char.IsLetter) && !page.Mentions(word)))
                yield return $"a search for '{word}' misses it";
        }
    }

    static bool IsClipped(Label label, RectTransform sheet)
    {
        var box = label.RectTransform;
        var rightEdge = sheet.ToLocal(box.ToWorld(new(box.Rect.Max, 0))).X;
        var isTooWide = !label.Wraps && label.PreferredWidth > box.Width + 1;
        return isTooWide || label.PreferredHeight > box.Height + 1 || rightEdge > sheet.Rect.Max.X + 1;
    }

    [GeneratedRegex("<link=\"?([^>\"]+)")]
    private static partial Regex Link();

    /// <summary>The name of a term, a parameter, or a tag that wasn't understood.</summary>
    [GeneratedRegex(@"[{}<>]|%[A-Z_]+%|\w_\w")]
    private static partial Regex Unfilled();
}
