namespace WrackleGame;

/// <summary>Lets the player pick a value of an enumeration. A derived one may leave values out and word them.</summary>
public abstract class Txt_EnumDropdown<T> : UiElement where T : struct, Enum
{
    Dropdown _dropDown = null!;
    // Those that are listed, by their place.
    readonly List<T> _values = [];

    public Signal<T> OnSelectionChanged { get; } = new();

    /// <summary>What it shows now.</summary>
    public T Value => _values[_dropDown.Value];

    protected virtual void OnValueChanged(T value) => OnSelectionChanged.Raise(value);

    /// <summary>False leaves the value out.</summary>
    protected virtual bool TryReturnOption(T value, out string option)
    {
        option = value.ToString();
        return true;
    }

    protected override void OnCreated()
    {
        _dropDown = Get<Dropdown>()!;
        _dropDown.ValueChanged.Add(index => OnValueChanged(_values[index]));
    }

    // Anew each time it is shown: the language or the settings may have changed.
    protected override void OnEnabled()
    {
        var shown = _dropDown.Value;
        _values.Clear();
        _dropDown.ClearOptions();
        var options = new List<string>();
        foreach (var value in Enum.GetValues<T>())
        {
            if (!TryReturnOption(value, out var option)) continue;
            _values.Add(value);
            options.Add(option);
        }
        _dropDown.AddOptions(options);
        _dropDown.SetValueWithoutNotify(shown);
    }
}

/// <summary>For any dropdown that lists a whole enumeration by its names.</summary>
public static class TxtProExtensions
{
    public static T GetValue<T>(this Dropdown dropdown) where T : struct, Enum => Enum.GetValues<T>()[dropdown.Value];

    public static void SetOptions<T>(this Dropdown dropdown) where T : struct, Enum
    {
        dropdown.ClearOptions();
        dropdown.AddOptions(Enum.GetNames<T>());
    }

    public static void SetValue<T>(this Dropdown dropdown, T value) where T : struct, Enum => dropdown.Value = value.GetIndex();

    public static void SetValueWithoutNotify<T>(this Dropdown dropdown, T value) where T : struct, Enum =>
        dropdown.SetValueWithoutNotify(value.GetIndex());
}
