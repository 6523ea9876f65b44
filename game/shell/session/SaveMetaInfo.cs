using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What a save file says of itself, and the world in it.</summary>
[Serializable]
public sealed class SaveMetaInfo : IComparable<SaveMetaInfo>
{
    static readonly SaveFormatter Formatter = new(typeof(SaveMetaInfo));

    public string Name;
    public string CommunityName = "";
    public int CommunityMembersInt;
    public float PlayTime;
    public DateTime DateTime;
    public GameVersion Version;
    public SaveType Type;
    public int DaysSurvived;
    public int AutosaveIteration;

    /// <summary>The minutes of the town's clock. Earlier versions wrote none.</summary>
    public int ClockMinutes;

    /// <summary>The newest save has the highest. Earlier versions wrote none: their time stands in for it.</summary>
    public long Order;

    /// <summary>Earlier versions wrote none: the game keeps what they left.</summary>
    public SaveKind Kind;

    [NonSerialized] byte[]? _data;

    public SaveMetaInfo(string name, SaveType type)
    {
        Name = name;
        Type = type;
    }

    public SaveMetaInfo(string name, SaveType type, SaveInfoMetaData facts) : this(name, type)
    {
        CommunityName = facts.CommunityName;
        CommunityMembersInt = facts.DrifterCount;
        PlayTime = facts.PlayTime;
        DateTime = facts.TimeStamp;
        Order = facts.Order;
        Version = facts.GameVersion;
        DaysSurvived = facts.Day;
        ClockMinutes = facts.ClockTime.Minutes;
    }

    public SaveMetaInfo(SaveInfo save) : this(save, save.MetaData) { }

    public SaveMetaInfo(SaveInfo save, SaveInfoMetaData facts) : this(save.Name, save.Type, facts)
    {
        Path = save.Path;
        Kind = save.Kind;
    }

    [field: NonSerialized] public string Path { get; private set; } = "";
    [field: NonSerialized] public int Size { get; private set; }
    [field: NonSerialized] public DateTime WrittenAt { get; private set; }
    [field: NonSerialized] public SaveProblem Problem { get; private set; }

    /// <summary>The play time goes on from where this save was made.</summary>
    public void Restore()
    {
        if (GameManager.TimeManager.OrNull() is { } time) time.LastSavedPlayTime = PlayTime;
    }

    public int CompareTo(SaveMetaInfo? other) => other is null ? -1 : other.Order.CompareTo(Order);

    public byte[] Serialize() => Formatter.Serialize(this);

    /// <summary>Of all saves that lie in the folder itself.</summary>
    public static IEnumerable<SaveMetaInfo> ReadFolder(string folder, SaveType type) =>
        SaveFolders.SavesIn(folder).Select(path => ReadFacts(path, type));

    /// <summary>
    /// The facts alone. An unreadable file stays in the list, with the reason. Name and type follow the place where the file
    /// lies now: players rename their saves, and keep an autosave by moving it up.
    /// </summary>
    public static SaveMetaInfo ReadFacts(string path, SaveType type)
    {
        var writtenAt = LastWritten(path);
        var record = new SaveMetaInfo("", type) { Path = path, DateTime = writtenAt };
        try
        {
            using var file = SafeFile.OpenRead(path);
            var frame = SaveFrame.Open(file);
            // One that was cut off keeps them, and so its place among the others.
            record = From(frame, path, (int)file.Length);
            frame.CheckLength(file.Length);
        }
        catch (Exception error)
        {
            Log.Warning($"'{path}' can't be loaded: {error.Message}");
            record.Problem = ProblemOf(error);
        }
        var name = System.IO.Path.GetFileNameWithoutExtension(path);
        // The player copied or renamed the file, and wants to keep it.
        if (record.Name != name || record.Type != type) record.Kind = SaveKind.Kept;
        (record.Name, record.Type, record.WrittenAt) = (name, type, writtenAt);
        if (record.Order <= 0 || record.Order > DateTime.MaxValue.Ticks) record.Order = record.DateTime.Ticks;
        return record;
    }

    public static DateTime LastWritten(string path)
    {
        try { return File.GetLastWriteTimeUtc(path); }
        catch (Exception error) when (error.IsFileFault()) { return default; }
    }

    /// <summary>Reads the rest of the file too; false, with <see cref="Problem"/> set, when it isn't as it was written.</summary>
    public bool CheckWorld()
    {
        if (Problem != SaveProblem.None) return false;
        try
        {
            using var file = SafeFile.OpenRead(Path);
            SaveFrame.Open(file).CheckWorld(file);
        }
        catch (Exception error)
        {
            Log.Warning($"'{Path}' can't be loaded: {error.Message}");
            Problem = ProblemOf(error);
        }
        return Problem == SaveProblem.None;
    }

    static SaveProblem ProblemOf(Exception error) => error switch
    {
        SaveUnreadableException unreadable => unreadable.Problem,
        IOException or UnauthorizedAccessException => SaveProblem.Unreadable,
        _ => SaveProblem.Damaged,
    };

    /// <summary>The facts and the world, if the whole file is sound.</summary>
    public static bool TryDeserialize(StorageActionResult? file, [NotNullWhen(true)] out SaveMetaInfo? record)
    {
        record = null;
        if (file is not { Succes: true, Data: { } bytes }) return false;
        try
        {
            var frame = SaveFrame.Open(new MemoryStream(bytes));
            var facts = From(frame, file.Filename, bytes.Length);
            facts._data = frame.UnpackWorld(bytes);
            record = facts;
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }

    static SaveMetaInfo From(SaveFrame frame, string path, int size)
    {
        var record = frame.Metadata.Length > 0 ? (SaveMetaInfo)Formatter.Deserialize(frame.Metadata) : Report(path);
        record.Path = path;
        record.Size = size;
        // Earlier versions wrote the local time.
        record.DateTime = record.DateTime.ToUniversalTime();
        if (record.Version.Save > ApplicationSettings.Instance.OrNull()?.Version.Save) record.Problem = SaveProblem.TooNew;
        return record;
    }

    // A bare world comes from a report that a player sent.
    static SaveMetaInfo Report(string path)
    {
        var name = "[Report] " + System.IO.Path.GetFileName(path);
        return new(name, SaveType.Manual) { CommunityName = "[Report]" + name, DateTime = Clock.WallTime.ToUniversalTime() };
    }

    public bool TryDeserializeData<T>([NotNullWhen(true)] out T? data) where T : class
    {
        data = null;
        if (_data is null) return false;
        try
        {
            data = (T)PersistenceLifeCycle.Deserialize(_data);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"Data deserialization failed with error: {error.Message}\r\n{error.StackTrace}");
            return false;
        }
    }
}
