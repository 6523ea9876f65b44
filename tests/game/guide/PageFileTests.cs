/*
 * Feeds hand-written page files to the guide, both sound ones and broken ones. Pages are added
 * through Guides, then either opened and read as words or handed to the proofreader. The broken
 * cases share AssertFault, which expects exactly one finding and a guide that still works
 * afterwards.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class PageFileTests
{
    [Fact]
    public void A_text_changes_its_wording_with_the_device_and_a_ragged_table_keeps_its_rows()
    {
        using var town = Town.Start(drifters: 1);
        Guides.Guide.AddPage("draft", Guides.PageWith("""
            { "type": "text-paragraph", "parameters": { "input_terms": { "Joystick": "Guide_Crops", "All": "Guide_Weather" } } },
            { "type": "line", "parameters": { "height": 2 } },
            { "type": "padding", "parameters": { "padding": 20 } },
            { "type": "table-naked-left", "parameters": { "columns": [
              { "header": "A", "header-style": "header", "width": 90, "data-style": "row", "data": ["1", null, "2"] },
              { "header": "B", "header-style": "header", "width": 90, "data": ["no style"] }] } }
            """));
        var guide = town.OpenGuide("draft");
        // The null cell and the column without a data style add no words, and neither do the line
        // and the padding. The rest is read row by row.
        Assert.Equal("Weather | A | B | 1 | 2", guide.Words());

        town.Game.TakeGamepad();
        // The page is not opened again: taking up the gamepad has to change the wording of the one
        // on show.
        Assert.StartsWith("Crops", guide.Words());
    }

    [Fact]
    public void Pages_that_want_the_same_id_are_numbered()
    {
        using var town = Town.Start(drifters: 1);
        string[] ids = [.. Enumerable.Range(0, 3).Select(_ => Guides.Guide.AddPage("rafts", "{}").ID)];
        Assert.Equal(["rafts", "rafts_1", "rafts_2"], ids);
        // Three reports for two renamed pages: the second page meets rafts, and the third meets
        // rafts and then rafts_1.
        Assert.Equal(3, town.TakeLog().Count(entry => entry.Message.Contains("already in use")));
    }

    [Theory]
    [InlineData("{ \"widget-containers\": ", "shows nothing")]
    [InlineData("{ }", "must widget containers")]
    [InlineData("""{ "widget-containers": [{ "layoutStyle": "diagonal", "data": [] }] }""", "<b>valid</b> Layout Style")]
    public void A_broken_file_is_named_and_costs_only_its_own_page(string file, string fault) => AssertFault(file, fault);

    /// <summary>
    /// A row has to be sound apart from its one fault, or more than one finding would come back.
    /// The type is matched without regard to case, as IMAGE gets as far as its missing picture. A
    /// width written as 64.0 is refused, while 64 passes.
    /// </summary>
    [Theory]
    [InlineData("poem", "{}", "<b>valid</b> type")]
    [InlineData("text-paragraph", "{}", "Text Widget must have Text.")]
    [InlineData("text-paragraph", """{ "text": "Note_Unwritten" }""", "isn't filled in")]
    [InlineData("image", """{ "image": "gull", "width": 64.0, "height": 64 }""", "must have valid dimensions")]
    [InlineData("IMAGE", """{ "image": "dodo", "width": 64, "height": 64 }""", "a picture is missing")]
    [InlineData("image", """{ "image": "gull", "width": 64, "height": 64, "link": "item-gold" }""", "leads nowhere: item-gold")]
    [InlineData("table-naked-left", """{ "columns": [{ "header": "Guide_From" }] }""", "No header style defined for Column 0.")]
    [InlineData("custom-productionrecipewidget", "{}", "can't be described")]
    public void So_is_a_broken_widget(string type, string parameters, string fault) =>
        AssertFault(Guides.PageWith($$"""{ "type": "{{type}}", "parameters": {{parameters}} }"""), fault);

    static void AssertFault(string file, string fault)
    {
        // Each case starts a town of its own, so a broken page can't spill over into the next.
        using var town = Town.Start(drifters: 1);
        var guide = town.OpenGuide();
        var page = guide.AddPage("draft", file);

        var found = Assert.Single(Proofreader.FindFaults(guide, page));
        // The finding must name the file, so that its writer knows where to look.
        Assert.Contains("draft.json", found);
        Assert.Contains(fault, found);
        // Turning to a sound page afterwards shows that the broken one hasn't taken the guide down
        // with it.
        guide.Select("item-rope", addToStack: true);
        Assert.Contains("Workshop", guide.Words());
    }
}
