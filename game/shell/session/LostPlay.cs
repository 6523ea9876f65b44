using System.Text;

namespace WrackleGame;

/// <summary>
/// What is lost if the game ends now, however suddenly: noted when a save fails, until one succeeds or the player leaves all the
/// same. The next start tells him.
/// </summary>
/// <param name="Town">Nothing when the full disk had no room for its name either.</param>
/// <param name="LastSaved">Its day and hour; nothing for a town that was never saved.</param>
public sealed record LostPlay(SaveFault Fault, string Town, string LastSaved)
{
    const int Size = 4096;

    static string FilePath => Path.Combine(App.DataFolder, "unsaved.txt");

    public string Text
    {
        get
        {
            var reason = Texts.Get($"LostPlay_{Fault}");
            if (Town.Length == 0) return reason;
            var loss = new TermRef(LastSaved.Length > 0 ? "LostPlay_Since" : "LostPlay_All").Text
                .Replace("%DAY%", LastSaved, StringComparison.Ordinal)
                .Replace("%TOWN%", Town, StringComparison.Ordinal);
            return $"{loss}\n\n{reason}";
        }
    }

    public void Keep() => TryWrite($"{Fault}\n{Town}\n{LastSaved}\n");

    /// <summary>None after any other end. It is told once.</summary>
    public static LostPlay? Take()
    {
        var left = Read();
        Forget();
        return left;
    }

    public static void Forget()
    {
        // An empty file tells of a loss, and a full disk takes no other. One that has its room already can be written over.
        if (!TryWrite("")) SafeFile.TryDelete(FilePath);
    }

    static LostPlay? Read()
    {
        try
        {
            if (!File.Exists(FilePath)) return null;
            var text = Encoding.UTF8.GetString(SafeFile.Read(FilePath, Size));
            if (text.Length == 0) return new(SaveFault.DiskFull, "", "");
            return text.Split('\n') is [var reason, var town, var lastSaved, _] && Enum.TryParse<SaveFault>(reason, out var fault)
                && fault.IsFailure() ? new(fault, town, lastSaved) : null;
        }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"'{FilePath}' can't be read: {error.Message}");
            return null;
        }
    }

    static bool TryWrite(string text)
    {
        try
        {
            using var file = File.OpenHandle(FilePath, FileMode.OpenOrCreate, FileAccess.Write);
            RandomAccess.Write(file, Encoding.UTF8.GetBytes(text.PadRight(Size)).AsSpan(0, Size), 0);
            SafeFile.FlushToDisk(file);
            return true;
        }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"'{FilePath}' can't be written: {error.Message}");
            return false;
        }
    }
}
