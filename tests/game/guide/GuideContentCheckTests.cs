/*
 * Opens the guide in a running town and gathers the proofreader's findings on all pages into one
 * report, so a single run names every fault.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Reads the whole guide as it is shipped.</summary>
public sealed class GuideContentCheckTests
{
    [Fact]
    public void Every_page_opens_and_is_legible_and_every_link_leads_to_a_page()
    {
        using var town = Town.Start(drifters: 1);
        var guide = town.OpenGuide();
        var faults = guide.Categories.SelectMany(category => category.SubPages).Cast<Page>()
            .SelectMany(page => Proofreader.FindFaults(guide, page));
        var report = string.Join('\n', faults);
        Assert.True(report.Length == 0, report);
        // An empty category has no pages to find fault with, so it would pass unnoticed above.
        Assert.All(guide.Categories, category => Assert.NotEmpty(category.SubPages));
    }
}
