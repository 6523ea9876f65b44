using System.Text.Json;

namespace WrackleGame;

/// <summary>What the player achieved in all his games.</summary>
public sealed class PlayerStatistics
{
    static readonly JsonSerializerOptions Fields = new()
    {
        IncludeFields = true,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
    };

    public AchievementStatistics Achievements { get; private init; } = new();

    /// <summary>Empty when there is no file yet, or a broken one.</summary>
    public static PlayerStatistics Read(StorageActionResult file)
    {
        if (!file.Succes) return new();
        try
        {
            var content = JsonSerializer.Deserialize<Content>(file.GetDataAsNoneEncodedString(), Fields);
            return new() { Achievements = new(content?.AchievementStatistics?.UnlockedAchievementTable ?? []) };
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            Log.Exception(error);
            return new();
        }
    }

    public byte[] Write() =>
        NoEncoding.GetBytes(JsonSerializer.Serialize(new Content(new([.. Achievements.Unlocked])), Fields));

    sealed record Content(Table? AchievementStatistics);

    sealed record Table(AchievementId[]? UnlockedAchievementTable);
}

public sealed class AchievementStatistics(params IEnumerable<AchievementId> unlocked)
{
    readonly List<AchievementId> _unlockedAchievementTable = [.. unlocked];

    public IReadOnlyList<AchievementId> Unlocked => _unlockedAchievementTable;

    public bool IsAchievementUnlocked(AchievementId id) => _unlockedAchievementTable.Contains(id);

    /// <summary>False when it was unlocked before.</summary>
    public bool UnlockAchievement(AchievementId id)
    {
        if (IsAchievementUnlocked(id)) return false;
        _unlockedAchievementTable.Add(id);
        return true;
    }
}
