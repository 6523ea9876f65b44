using System.Globalization;
using System.Text;

namespace WrackleGame;

/// <summary>
/// The order of each save, and of those from which the game had gone on, for the day when its own head can't be read. The file's
/// date wouldn't tell it: copying changes that, and the clock may have been wrong.
/// </summary>
public static class SaveOrders
{
    const int LargestFile = 1 << 20;

    /// <summary>The nearest are enough to find the way back, and some players keep hundreds of saves.</summary>
    const int MostBefore = 20;

    static string FilePath => Path.Combine(App.DataFolder, "saves.txt");

    /// <summary>
    /// One that was never seen came from elsewhere: whatever its date says, it isn't newer than what was saved here.
    /// </summary>
    public static (long Order, long[] Past) Find(string path, long date)
    {
        var known = Read();
        if (OrdersIn(known.GetValueOrDefault(SaveFolders.PlaceOf(path), "")) is [var order, .. var past]) return (order, past);
        var newest = known.Values.SelectMany(OrdersIn).DefaultIfEmpty(long.MaxValue).Max();
        return (Math.Min(date, newest - 1), []);
    }

    /// <summary>For who has the turn to save.</summary>
    public static void Add(string path, SaveInfoMetaData facts)
    {
        var orders = Read();
        orders[SaveFolders.PlaceOf(path)] = OrdersIn(facts);
        Write(orders);
    }

    /// <summary>These are all that there are.</summary>
    public static void Learn(IEnumerable<SaveInfo> saves)
    {
        var orders = saves.ToDictionary(save => SaveFolders.PlaceOf(save.Path), save => OrdersIn(save.MetaData));
        var known = Read();
        if (orders.Count != known.Count || orders.Except(known).Any()) Write(orders);
    }

    static string OrdersIn(SaveInfoMetaData facts) => string.Join(',',
        (facts.Past ?? []).Append(facts.LastByHand).Where(order => order > 0).Distinct().OrderDescending().Take(MostBefore)
            .Prepend(facts.Order).Select(order => order.ToString(CultureInfo.InvariantCulture)));

    static long[] OrdersIn(string known) => known.Split(',')
        .Select(order => long.TryParse(order, NumberStyles.None, CultureInfo.InvariantCulture, out var value) ? value : 0)
        .Where(order => order > 0).ToArray();

    static Dictionary<string, string> Read()
    {
        var orders = new Dictionary<string, string>();
        try
        {
            if (!File.Exists(FilePath)) return orders;
            foreach (var line in Encoding.UTF8.GetString(SafeFile.Read(FilePath, LargestFile)).Split('\n'))
                if (line.Split(' ', 2) is [var known, var place]) orders[place] = known;
        }
        catch (Exception error) when (error.IsFileFault()) { Log.Info($"'{FilePath}' can't be read: {error.Message}"); }
        return orders;
    }

    static void Write(Dictionary<string, string> orders)
    {
        var lines = orders.Select(save => $"{save.Value} {save.Key}\n");
        try { SafeFile.Write(FilePath, Encoding.UTF8.GetBytes(string.Concat(lines))); }
        // The saves themselves are whole.
        catch (Exception error) when (error.IsFileFault()) { Log.Info($"'{FilePath}' can't be written: {error.Message}"); }
    }
}
