using System.Globalization;

namespace WrackleGame;

/// <summary>One fact about how the game is played: a name and a few named values.</summary>
public sealed class UsageEvent(string name, params (string Name, object Value)[] parameters)
{
    public override string ToString() => string.Join(' ',
        parameters.Select(one => string.Create(CultureInfo.InvariantCulture, $"{one.Name}={one.Value}")).Prepend(name));
}
