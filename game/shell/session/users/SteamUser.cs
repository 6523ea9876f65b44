namespace WrackleGame;

/// <summary>A player on Steam. His saves lie on this computer; old ones in the cloud move here.</summary>
public sealed class SteamUser : DefaultUser
{
    const string STAT_SessionCount = "session_count";

    static ISteam Steam => SteamManager.Steam.Value;

    public override string Name => "Steam User";

    public override void Initialize(IUserEventHandler handler)
    {
        base.Initialize(handler);
        IncrementStat(STAT_SessionCount, 1);
    }

    public override void LoadPlayerRuns(PlayerProfile profile, Action callback)
    {
        foreach (var name in Steam.CloudFiles.Reverse()) MoveFromCloud(name);
        base.LoadPlayerRuns(profile, callback);
    }

    static void MoveFromCloud(string name)
    {
        // What the cloud calls a file must not lead out of the folder of saves.
        var target = Path.Combine(SaveFolders.Root, Path.ChangeExtension(Path.GetFileName(name), SaveFolders.SaveExtension));
        if (File.Exists(target))
        {
            Log.Error($"Unable to migrate '{name}' to '{target}' - File already exists.");
            return;
        }
        if (!Steam.TryReadCloudFile(name, out var bytes))
        {
            Log.Error($"Unable to migrate '{name}' - file could not be loaded");
            return;
        }
        SafeFile.Write(target, bytes);
        if (!Steam.DeleteCloudFile(name)) Log.Error($"Unable to delete migrate file '{name}'");
    }

    public override bool IsAchievementUnlocked(AchievementId achievement)
    {
        if (Steam.TryGetAchievement(NameOf(achievement), out var isUnlocked)) return isUnlocked;
        Log.Error($"[SteamUser] Unable to get status on achievement: {NameOf(achievement)}");
        return false;
    }

    public override void UnlockAchievement(AchievementBase achievement)
    {
        if (!Steam.SetAchievement(NameOf(achievement.Id))) Log.Error($"Unable to unlock achievement: {achievement}");
        if (!Steam.StoreStats()) Log.Warning("Unable to StoreStats!");
    }

    static void IncrementStat(string name, int increment)
    {
        if (!Steam.TryGetStat(name, out var value)) return;
        if (!Steam.SetStat(name, value + increment)) Log.Warning($"Unable to SetStat: {name}");
    }

    static string NameOf(AchievementId achievement) => $"_ACH_{achievement}";
}
