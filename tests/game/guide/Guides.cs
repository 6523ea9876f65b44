/*
 * Helpers for tests of the survival guide: they open it in a running town, read the words on show
 * and add pages written to temporary files.
 */
using WrackleGame;

namespace Wrackle.Tests;

static class Guides
{
    /// <summary>
    /// A closed guide is inactive, and tests add pages before opening it.
    /// </summary>
    public static SurvivalGuide Guide => Scenes.FindFirst<SurvivalGuide>(includeInactive: true)!;

    public static SurvivalGuide OpenGuide(this Town town, string? page = null)
    {
        if (page is null) GameManager.UIManager!.DisplayPanel(PanelID.SurvivalGuide);
        else SurvivalGuideGUIHelper.OpenSurvivalGuidePage(page);
        town.Run(0.3f);
        return Guide;
    }

    /// <summary>All that the shown page says, its texts parted by " | ".</summary>
    public static string Words(this SurvivalGuide guide) =>
        string.Join(" | ", guide.SelectedPage!.Parent!.GetAllInChildren<Label>().Select(label => label.PlainText));

    /// <summary>
    /// The leading null also makes the reader cope with an empty container.
    /// </summary>
    public static string PageWith(string widgets) =>
        $$"""{ "widget-containers": [null, { "layoutStyle": "VERTICAL", "data": [{{widgets}}] }] }""";

    /// <summary>A page from this file. It has no entry in the index.</summary>
    public static JSONPage AddPage(this SurvivalGuide guide, string id, string file)
    {
        // The process number keeps test runs side by side from overwriting each other's files.
        // Within one run the same id means the same file.
        var path = Path.Combine(Path.GetTempPath(), $"wrackle-{Environment.ProcessId}-{id}.json");
        File.WriteAllText(path, file);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => File.Delete(path);
        var page = new JSONPage(id, "Guide_Notes", null, path);
        guide.Categories[0].AddEntry(page);
        return page;
    }
}
