using System.Reflection;
using WrackleGame;

namespace Wrackle.Tests;

// What stands on the screen must be true. Once a second every look is taken; what is untrue at three in a row counts.
sealed partial class Books
{
    /// <summary>
    /// On a public static method without parameters that returns what is untrue on the screen just now, in words that stay the
    /// same while it lasts. It asks lists that the game has, and takes less than a millisecond.
    /// </summary>
    [AttributeUsage(AttributeTargets.Method)]
    sealed class LookAttribute : Attribute;

    const int LooksInARow = 3;

    static readonly Func<IEnumerable<string>>[] Looks =
    [
        .. typeof(Books).GetMethods(BindingFlags.Static | BindingFlags.Public)
            .Where(method => method.IsDefined(typeof(LookAttribute)))
            .Select(method => method.CreateDelegate<Func<IEnumerable<string>>>()),
    ];

    readonly HashSet<string> _untrue = [];
    Dictionary<string, int> _seen = [];
    float _nextLook;

    [Audit]
    public IEnumerable<string> ScreenIsTrue() => _untrue;

    void LookAtScreen()
    {
        if (LoadingScreen.IsLoading || Community.PlayerCommunity is null) _seen.Clear();
        else if (Clock.UnscaledNow >= _nextLook)
        {
            _nextLook = Clock.UnscaledNow + 1;
            _seen = Looks.SelectMany(look => look()).Distinct()
                .ToDictionary(fault => fault, fault => _seen.GetValueOrDefault(fault) + 1);
            _untrue.UnionWith(_seen.Where(fault => fault.Value >= LooksInARow).Select(fault => fault.Key));
        }
    }
}
