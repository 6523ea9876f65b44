using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What the game uses of Steam. Where Steam can't be had, <see cref="AbsentSteam"/> answers.</summary>
public interface ISteam
{
    bool TryInitialize();
    void RunCallbacks();
    void Shutdown();

    /// <summary>Big Picture mode or a Steam Deck: text comes from Steam's own keyboard.</summary>
    bool HasOwnKeyboard { get; }

    /// <summary>False when the keyboard can't be shown; else the answer comes later, none when it was dismissed.</summary>
    bool TryAskForText(string description, uint maximumCharacters, string text, Action<string?> answered);

    IReadOnlyList<string> CloudFiles { get; }
    bool TryReadCloudFile(string name, [NotNullWhen(true)] out byte[]? bytes);
    bool DeleteCloudFile(string name);

    bool TryGetAchievement(string name, out bool isUnlocked);
    bool SetAchievement(string name);
    bool TryGetStat(string name, out int value);
    bool SetStat(string name, int value);
    bool StoreStats();
}

public sealed class AbsentSteam : ISteam
{
    public bool TryInitialize() => false;

    public void RunCallbacks() { }

    public void Shutdown() { }

    public bool HasOwnKeyboard => false;

    public bool TryAskForText(string description, uint maximumCharacters, string text, Action<string?> answered) => false;

    public IReadOnlyList<string> CloudFiles => [];

    public bool TryReadCloudFile(string name, [NotNullWhen(true)] out byte[]? bytes)
    {
        bytes = null;
        return false;
    }

    public bool DeleteCloudFile(string name) => false;

    public bool TryGetAchievement(string name, out bool isUnlocked) => isUnlocked = false;

    public bool SetAchievement(string name) => false;

    public bool TryGetStat(string name, out int value)
    {
        value = 0;
        return false;
    }

    public bool SetStat(string name, int value) => false;

    public bool StoreStats() => false;
}
