namespace WrackleGame;

/// <summary>Options for a list that the player leafs through; each is shown by its text.</summary>
public interface IOptionsProvider
{
    /// <summary>Adds to what the list holds.</summary>
    void PopulateOptions(List<object> options);
}

/// <summary>The values of an enumeration that can be chosen, in an order and with words of their own.</summary>
public sealed class EnumOptions<T> : IOptionsProvider where T : struct, Enum
{
    public sealed class Option
    {
        [Authored] T _value;
        [Authored] TermRef _localizedString;

        public T Value => _value;

        public override string ToString() => _localizedString.HasText ? _localizedString.Text : _value.ToString();
    }

    [Authored] Option[] _options = [];

    public IReadOnlyList<Option> Options => _options;

    public void PopulateOptions(List<object> options) => options.AddRange(_options);

    public T GetOptionValue(int index, T fallback) => _options.IsValidIndex(index) ? _options[index].Value : fallback;

    public int GetOptionIndex(T value)
    {
        var index = Array.FindIndex(_options, option => EqualityComparer<T>.Default.Equals(option.Value, value));
        if (index < 0) Log.Exception(new NotSupportedException($"Now option found for enum value {typeof(T)}.{value}!"));
        return index;
    }
}
