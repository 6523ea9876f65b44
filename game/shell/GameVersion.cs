namespace WrackleGame;

/// <summary>The version a save was made with; <see cref="Save"/> counts the formats that don't fit each other.</summary>
[Serializable]
public struct GameVersion
{
    public int Major, Minor, Patch;
    public string? AdditionalModifiers;
    public int Save;

    public override readonly string ToString() => $"{Major}.{Minor}.{Patch}{AdditionalModifiers}";

    public readonly bool ReturnComesBefore(GameVersion other) => ReturnComesBefore(other.Major, other.Minor, other.Patch);

    public readonly bool ReturnComesBefore(int major, int minor, int patch) =>
        (Major, Minor, Patch).CompareTo((major, minor, patch)) < 0;

    public readonly bool Is(int major, int minor, int patch, string? additionalModifiers) =>
        (Major, Minor, Patch) == (major, minor, patch)
        && string.Equals(AdditionalModifiers ?? "", additionalModifiers ?? "", StringComparison.OrdinalIgnoreCase);
}
