namespace WrackleGame;

public enum SaveType { Manual = 0, DEPRECATED_Quicksave = 1, Autosave = 2 }

/// <summary>What a save file holds: a world with its facts, or a bare world.</summary>
public enum SaveObjectType { SaveMetaInfo = 10, WorldPersistentData = 11 }

/// <summary>The facts that lists show of a save.</summary>
/// <param name="TimeStamp">Universal, and as right as the computer's clock.</param>
/// <param name="Order">
/// Higher than in any save that was there before, whatever the clock says; during a look at an old save, that one's.
/// </param>
/// <param name="LastByHand">The order of the last save by hand from which the game had gone on.</param>
/// <param name="ClockTime">The hour of that day, if the version that wrote the save noted it.</param>
/// <param name="Past">The orders of the saves from which the game had gone on, as far as that version noted them.</param>
public record struct SaveInfoMetaData(string CommunityName, int DrifterCount, float PlayTime, int Day, DateTime TimeStamp,
    long Order, GameVersion GameVersion, int Size, long LastByHand = 0, ClockTime ClockTime = default,
    long[]? Past = null)
{
    public static SaveInfoMetaData OfRunningGame()
    {
        var community = Community.PlayerCommunity;
        var time = GameManager.TimeManager;
        var (played, days) = time.Exists() ? (time.ReturnTotalTimePlayed(), time.Days.Count) : default;
        var now = Clock.WallTime.ToUniversalTime();
        var run = Session.Profile?.ActiveRun;
        return new(community?.Name ?? "", community?.Agents.Count ?? 0, played, days, now,
            run?.LookedAt?.Order ?? run?.Profile.ReturnNextOrder(now) ?? now.Ticks,
            ApplicationSettings.Instance.OrNull()?.Version ?? default, 0, run?.LastByHand ?? 0,
            TimeManager.TryReturnCurrentDay(out var day) ? day.ClockTime : default, run?.ReturnPast());
    }
}

/// <summary>One save of a run, on disk or about to be written. Sorting puts the newest first.</summary>
public sealed class SaveInfo : IComparable<SaveInfo>
{
    SaveProblem _problem;

    /// <summary>What is known of the file was read from its head alone.</summary>
    bool _isHalfRead;

    public SaveInfo(string path, SaveType type, SaveObjectType objectType)
    {
        Path = path;
        Type = type;
        Name = System.IO.Path.GetFileNameWithoutExtension(path);
        ObjectType = objectType;
    }

    public SaveInfo(SaveMetaInfo record)
    {
        Path = record.Path;
        Type = record.Type;
        Name = record.Name;
        ObjectType = SaveObjectType.SaveMetaInfo;
        Learn(record);
    }

    public string Path { get; }
    public SaveType Type { get; }
    public string Name { get; }

    /// <summary>What players read: the pause save has a name of the game's own.</summary>
    public string Title => Type == SaveType.Autosave && Name == SaveFolders.PauseSave ? Texts.Get("Save_Autosave") : Name;

    /// <summary>He copied, renamed or moved the file: the game wrote it elsewhere.</summary>
    public bool WasLaidByPlayer { get; private set; }

    public SaveObjectType ObjectType { get; }

    /// <summary>
    /// Why it can't be loaded. Reading all saves whole would slow the start: each is when somebody first asks for this.
    /// </summary>
    public SaveProblem Problem => _isHalfRead ? Check() : _problem;

    /// <summary>Made by a version whose saves differ from ours: the player is asked before it is loaded.</summary>
    public bool IsIncompatible => GameVersion.Save != ApplicationSettings.Instance?.Version.Save;

    public SaveInfoMetaData MetaData { get; private set; }

    /// <summary>What the disk said of the file when it was last read or written here.</summary>
    public DateTime WrittenAt { get; private set; }

    public string CommunityName => MetaData.CommunityName;
    public int DrifterCount => MetaData.DrifterCount;
    public float PlayTime => MetaData.PlayTime;
    public int Day => MetaData.Day;

    /// <summary>Several saves of one day differ by it.</summary>
    public string DayAndHour => MetaData.ClockTime.Minutes > 0 ? $"{Day}, {MetaData.ClockTime}" : $"{Day}";

    /// <summary>It holds a later hour than the town has reached that is being played.</summary>
    public bool IsAhead => TimeManager.TryReturnCurrentDay(out var today)
        && (Day, MetaData.ClockTime.Minutes).CompareTo((TimeManager.DayCount, today.ClockTime.Minutes)) > 0;

    public DateTime TimeStamp => MetaData.TimeStamp;
    public long Order => MetaData.Order;

    /// <summary>For lists, which show when it was made. One from a look at an old save has only that one's order.</summary>
    public long Made => Math.Max(Order, TimeStamp.Ticks);

    /// <summary>The order of the last save by hand in its past, which it may be itself.</summary>
    public long LastByHand => Type == SaveType.Manual ? Order : MetaData.LastByHand;

    public GameVersion GameVersion => MetaData.GameVersion;
    public int Size => MetaData.Size;

    /// <summary>The game wrote the file anew.</summary>
    public void SetMetaData(SaveInfoMetaData metaData)
    {
        MetaData = metaData;
        (_problem, _isHalfRead) = (SaveProblem.None, false);
        WasLaidByPlayer = false;
        WrittenAt = SaveMetaInfo.LastWritten(Path);
    }

    /// <summary>The file that lies there now did not load.</summary>
    public void Refuse(SaveProblem problem) => (_problem, WrittenAt) = (problem, SaveMetaInfo.LastWritten(Path));

    /// <summary>Reads the whole file as it is now. One that was sound and still didn't load stays refused.</summary>
    public SaveProblem Check()
    {
        _isHalfRead = false;
        if (_problem != SaveProblem.None) return _problem;
        var file = SaveMetaInfo.ReadFacts(Path, Type);
        file.CheckWorld();
        return _problem = file.Problem;
    }

    /// <summary>What its file says now: somebody else wrote it.</summary>
    public void Learn(SaveMetaInfo record)
    {
        (_problem, _isHalfRead) = (record.Problem, true);
        WasLaidByPlayer = record.WasLaidByPlayer;
        MetaData = new(record.CommunityName, record.CommunityMembersInt, record.PlayTime, record.DaysSurvived, record.DateTime,
            record.Order, record.Version, record.Size, record.LastByHand, new(record.ClockMinutes),
            record.Past);
        WrittenAt = record.WrittenAt;
    }

    /// <summary>
    /// Whether the file is another than the one that this was learned from. One that was sound and still didn't load isn't tried
    /// again before that.
    /// </summary>
    public bool HasChanged(SaveMetaInfo found) =>
        (found.Order, found.WrittenAt) != (Order, WrittenAt)
        || _problem == SaveProblem.Unreadable && found.Problem != SaveProblem.Unreadable;

    /// <summary>
    /// It holds a later moment of the same attempt. Of a save without a past, any that had got as far may have been one.
    /// </summary>
    public bool HasGoneOnFrom(SaveInfo earlier) => Order > earlier.Order && (MetaData.Past is { } past
        ? past.Contains(earlier.Order) || earlier.Type == SaveType.Manual && earlier.Order == MetaData.LastByHand
        : PlayTime >= earlier.PlayTime);

    public int CompareTo(SaveInfo? other) => other is null ? -1 : other.Order.CompareTo(Order);

    public string GetExtension() => ObjectType switch
    {
        SaveObjectType.SaveMetaInfo => SaveFolders.SaveExtension,
        SaveObjectType.WorldPersistentData => SaveFolders.WorldExtension,
        _ => throw new NotImplementedException(),
    };

    public override string ToString() => Path;
}
