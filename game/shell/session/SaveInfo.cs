namespace WrackleGame;

public enum SaveType { Manual = 0, DEPRECATED_Quicksave = 1, Autosave = 2 }

/// <summary>What a save file holds: a world with its facts, or a bare world.</summary>
public enum SaveObjectType { SaveMetaInfo = 10, WorldPersistentData = 11 }

/// <summary>What the game made a save for, and so may do with it. Those that are kept are the player's.</summary>
public enum SaveKind { Kept = 0, Sitting = 1, Morning = 2, Quick = 3 }

/// <summary>The facts that lists show of a save.</summary>
/// <param name="TimeStamp">Universal, and as right as the computer's clock.</param>
/// <param name="Order">Higher than in any save that was there before, whatever the clock says.</param>
/// <param name="ClockTime">The hour of that day, if the version that wrote the save noted it.</param>
public record struct SaveInfoMetaData(string CommunityName, int DrifterCount, float PlayTime, int Day, DateTime TimeStamp,
    long Order, GameVersion GameVersion, int Size, ClockTime ClockTime = default)
{
    public static SaveInfoMetaData OfRunningGame()
    {
        var community = Community.PlayerCommunity;
        var time = GameManager.TimeManager;
        var (played, days) = time.Exists() ? (time.ReturnTotalTimePlayed(), time.Days.Count) : default;
        var now = Clock.WallTime.ToUniversalTime();
        return new(community?.Name ?? "", community?.Agents.Count ?? 0, played, days, now,
            Session.Profile?.ReturnNextOrder(now) ?? now.Ticks, ApplicationSettings.Instance.OrNull()?.Version ?? default, 0,
            TimeManager.TryReturnCurrentDay(out var day) ? day.ClockTime : default);
    }
}

/// <summary>One save of a run, on disk or about to be written. Sorting puts the newest first.</summary>
public sealed class SaveInfo : IComparable<SaveInfo>
{
    SaveProblem _problem;

    /// <summary>The whole file was read, and not only its head.</summary>
    bool _isChecked;

    /// <summary>What the disk said of the file when it was last read or written here.</summary>
    DateTime _writtenAt;

    public SaveInfo(string path, SaveType type, SaveObjectType objectType)
    {
        Path = path;
        Type = type;
        Name = System.IO.Path.GetFileNameWithoutExtension(path);
        ObjectType = objectType;
    }

    public SaveInfo(SaveMetaInfo record) : this(record.Path, record.Type, SaveObjectType.SaveMetaInfo)
    {
        Kind = record.Kind;
        MetaData = new(record.CommunityName, record.CommunityMembersInt, record.PlayTime, record.DaysSurvived, record.DateTime,
            record.Order, record.Version, record.Size, new(record.ClockMinutes));
        (_problem, _writtenAt) = (record.Problem, record.WrittenAt);
    }

    public string Path { get; }
    public SaveType Type { get; }
    public SaveKind Kind { get; init; }
    public string Name { get; }
    public SaveObjectType ObjectType { get; }

    /// <summary>Somebody else has written the file.</summary>
    public bool HasChanged => SaveMetaInfo.LastWritten(Path) != _writtenAt;

    /// <summary>The save was made by a version whose saves differ from ours: the player is asked before it is loaded.</summary>
    public bool IsIncompatible => GameVersion.Save != ApplicationSettings.Instance?.Version.Save;

    public SaveInfoMetaData MetaData { get; private set; }
    public string CommunityName => MetaData.CommunityName;
    public int DrifterCount => MetaData.DrifterCount;
    public float PlayTime => MetaData.PlayTime;
    public int Day => MetaData.Day;

    /// <summary>The save's day and, since there may be several of one day, its hour.</summary>
    public string DayAndHour => MetaData.ClockTime.Minutes > 0 ? $"{Day}, {MetaData.ClockTime}" : $"{Day}";

    public DateTime TimeStamp => MetaData.TimeStamp;
    public long Order => MetaData.Order;
    public GameVersion GameVersion => MetaData.GameVersion;
    public int Size => MetaData.Size;

    /// <summary>Takes in the facts of a file that the game has written anew.</summary>
    public void SetMetaData(SaveInfoMetaData metaData)
    {
        MetaData = metaData;
        (_problem, _isChecked, _writtenAt) = (SaveProblem.None, true, SaveMetaInfo.LastWritten(Path));
    }

    /// <summary>Marks the save as one that was loaded, and that failed.</summary>
    public void Refuse(SaveProblem problem) => (_problem, _isChecked) = (problem, true);

    /// <summary>
    /// Why the save can't be loaded. Reading all saves whole would slow the start: each is when somebody first asks for this.
    /// </summary>
    public SaveProblem FindProblem() => _isChecked ? _problem : Check();

    /// <summary>Reads the whole file as it is now. One that was sound and still didn't load stays refused.</summary>
    public SaveProblem Check()
    {
        _isChecked = true;
        if (_problem != SaveProblem.None) return _problem;
        var file = SaveMetaInfo.ReadFacts(Path, Type);
        file.CheckWorld();
        return _problem = file.Problem;
    }

    public int CompareTo(SaveInfo? other) => other is null ? -1 : other.Order.CompareTo(Order);

    public string GetExtension() => ObjectType switch
    {
        SaveObjectType.SaveMetaInfo => SaveFolders.SaveExtension,
        SaveObjectType.WorldPersistentData => SaveFolders.WorldExtension,
        _ => throw new NotImplementedException(),
    };

    public override string ToString() => Path;
}
