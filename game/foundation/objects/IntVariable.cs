namespace WrackleGame;

/// <summary>A number that several definitions share, such as the cost of all small buildings.</summary>
public sealed class IntVariable : Asset
{
    [Authored] int _value;

    public int Value => _value;
}
