namespace WrackleGame;

public static class EnumExtensions
{
    /// <summary>The place of a value among all that its enumeration defines, as dropdowns list them; else -1.</summary>
    public static int GetIndex<T>(this T value) where T : struct, Enum => Array.LastIndexOf(Enum.GetValues<T>(), value);
}
