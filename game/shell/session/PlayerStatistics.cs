/*
 * Keeps the player's unlocked achievements and turns them into JSON bytes and back. TryRead starts
 * from empty statistics and replaces them only once the whole table has been parsed, so its out
 * value is usable even when it returns false. Write wraps the list in the same two records that
 * TryRead expects.
 */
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

    /// <summary>False for a file that is damaged or can't be read.</summary>
    public static bool TryRead(StorageActionResult file, out PlayerStatistics statistics)
    {
        statistics = new();
        // A failed read that carries no error passes as true, with the statistics left empty.
        if (!file.Succes) return file.Error is null;
        try
        {
            var content = JsonSerializer.Deserialize<Content>(file.GetDataAsNoneEncodedString(), Fields);
            if (content?.AchievementStatistics?.UnlockedAchievementTable is not { } table)
                throw new JsonException("It holds no table of achievements");
            statistics = new() { Achievements = new(table) };
            return true;
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            Log.Warning($"'{file.Filename}' is damaged: {error.Message}");
            return false;
        }
    }

    public byte[] Write() =>
        NoEncoding.GetBytes(JsonSerializer.Serialize(new Content(new([.. Achievements.Unlocked])), Fields));

    /// <summary>
    /// The property names in camel case are the file's keys, achievementStatistics and within it
    /// unlockedAchievementTable: after renaming one, existing files count as damaged.
    /// </summary>
    sealed record Content(Table? AchievementStatistics);

    sealed record Table(AchievementId[]? UnlockedAchievementTable);
}

public sealed class AchievementStatistics(params IEnumerable<AchievementId> unlocked)
{
    /// <summary>
    /// A copy, so unlocking leaves the caller's collection alone.
    /// </summary>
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
