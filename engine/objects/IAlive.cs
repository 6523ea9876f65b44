using System.Diagnostics.CodeAnalysis;

namespace Keel;

/// <summary>Something that can be destroyed while others still refer to it. Interfaces of components inherit it.</summary>
public interface IAlive
{
    bool IsAlive { get; }
}

public static class Alive
{
    /// <summary>The one test for "is it there?": false for null and for whatever was destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this IAlive? target) => target is { IsAlive: true };

    // The same for the commonest kinds, without the price of a call through the interface.
    public static bool Exists([NotNullWhen(true)] this Living? target) => target is { IsAlive: true };

    public static bool Exists([NotNullWhen(true)] this Transform? target) => target is { IsAlive: true };

    /// <summary>Gives <c>?.</c> and <c>??</c> back to references that may be destroyed.</summary>
    [OnlyAlive]
    public static T? OrNull<T>(this T? target) where T : class, IAlive => target.Exists() ? target : null;
}
