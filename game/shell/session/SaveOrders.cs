using System.Globalization;
using System.Text;

namespace WrackleGame;

/// <summary>
/// The order of each save, for the day when its own head can't be read. The file's date wouldn't tell it: copying changes that,
/// and the clock may have been wrong.
/// </summary>
public static class SaveOrders
{
    const int LargestFile = 1 << 20;

    static string FilePath => Path.Combine(App.DataFolder, "saves.txt");

    public static long? Find(string path) => Read().TryGetValue(SaveFolders.PlaceOf(path), out var order) ? order : null;

    /// <summary>For who has the turn to save.</summary>
    public static void Add(string path, long order)
    {
        var orders = Read();
        orders[SaveFolders.PlaceOf(path)] = order;
        Write(orders);
    }

    /// <summary>These are all that there are.</summary>
    public static void Learn(IEnumerable<SaveInfo> saves)
    {
        var orders = saves.ToDictionary(save => SaveFolders.PlaceOf(save.Path), save => save.Order);
        var known = Read();
        if (orders.Count != known.Count || orders.Except(known).Any()) Write(orders);
    }

    static Dictionary<string, long> Read()
    {
        var orders = new Dictionary<string, long>();
        try
        {
            if (!File.Exists(FilePath)) return orders;
            foreach (var line in Encoding.UTF8.GetString(SafeFile.Read(FilePath, LargestFile)).Split('\n'))
                if (line.Split(' ', 2) is [var order, var place]
                    && long.TryParse(order, NumberStyles.None, CultureInfo.InvariantCulture, out var value))
                    orders[place] = value;
        }
        catch (Exception error) when (error.IsFileFault()) { Log.Info($"'{FilePath}' can't be read: {error.Message}"); }
        return orders;
    }

    static void Write(Dictionary<string, long> orders)
    {
        var lines = orders.Select(save => string.Create(CultureInfo.InvariantCulture, $"{save.Value} {save.Key}\n"));
        try { SafeFile.Write(FilePath, Encoding.UTF8.GetBytes(string.Concat(lines))); }
        // The saves themselves are whole.
        catch (Exception error) when (error.IsFileFault()) { Log.Info($"'{FilePath}' can't be written: {error.Message}"); }
    }
}
