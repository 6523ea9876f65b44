namespace WrackleGame;

public sealed class StockTable : Component
{
    protected override void OnStarted()
    {
        var table = Get<Table>()!;
        var head = table.AddRow();
        foreach (var (term, width) in new[] { ("", 44f), ("Show_Stock", 150), ("Show_Needed", 150) })
            table.TryAddEntry(head, "HEAD", new TermRef(term).Text, width, out _);
        foreach (var (item, stock, needed) in new[]
        {
            ("planks", 128, 40), ("scrap", 46, 60), ("rope", 12, 4), ("herring", 8, 30),
        })
        {
            var row = table.AddRow();
            table.TryAddEntry(row, "body", Assets.Get<Sprite>("item_" + item), Color.White, 44, out _);
            table.TryAddEntry(row, "body", stock.ToString(System.Globalization.CultureInfo.InvariantCulture), 150, out _);
            table.TryAddEntry(row, "body", needed.ToString(System.Globalization.CultureInfo.InvariantCulture), 150, out _);
        }
    }
}
