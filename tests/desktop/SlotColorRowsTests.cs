using WrackleDesktop;

namespace Wrackle.Tests;

public sealed class SlotColorRowsTests
{
    [Fact]
    public void A_figure_in_sight_keeps_its_row_and_one_that_comes_back_is_written_again()
    {
        var rows = new SlotColorRows(3);
        var (staying, leaving) = (new SlotColors([]), new SlotColors([]));
        var row = rows.RowOf(staying, out _);
        rows.RowOf(leaving, out _);

        for (var passerBy = 0; passerBy < 10; passerBy++)
        {
            Assert.NotEqual(row, rows.RowOf(new([]), out _));
            Assert.Equal((row, false), (rows.RowOf(staying, out var isStale), isStale));
        }

        rows.RowOf(leaving, out var mustBeWritten);
        Assert.True(mustBeWritten);
    }
}
