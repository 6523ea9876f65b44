/*
 * Fills tabs, two dropdowns, a portrait with its button and a search list with sample content, all
 * in OnStarted. Afterwards only callbacks run: the button's clicks change the portrait's outline,
 * and the search bar calls Find. The two pickers below adapt dropdown base classes.
 */
namespace WrackleGame;

/// <summary>Fills every widget that lets the player choose.</summary>
public sealed class ChoicesTour : Component
{
    static readonly string[] Goods = ["Barrel", "Fish", "Plank", "Rope", "Sail", "Salvaged engine", "Seeds", "Water"];

    [Authored] PanelTabContainer _tabs = null!;
    [Authored] CrewPicker _crew = null!;
    [Authored] ImageDropdown _fuel = null!;
    [Authored] Sprite[] _fuels = [];
    [Authored] OutlinedImage _portrait = null!;
    [Authored] MultiButton _mark = null!;
    [Authored] SearchBar _search = null!;
    [Authored] ChildBehaviourCache<IconWithLabel> _found = null!;

    protected override void OnStarted()
    {
        _tabs.Initialize();
        _crew.Initialize(["Ada", "Bo", "Cem", "Dunja"]);
        foreach (var fuel in _fuels) _fuel.AddOption(fuel, Color.White, null, new("Show_Fuel"));
        // Comes after the loop, as the option must exist before it can be selected.
        _fuel.SelectOption(0);
        _mark.Clicked.Add(() => _portrait.Blink(new(0.8f, 0.3f, 0.2f), 0.5f));
        _mark.RightClicked.Add(_portrait.RestoreOutlineColor);
        _search.ValueChanged.Add(Find);
        // Fills the list once by hand; otherwise it would wait for the first change of the search
        // text.
        Find("");
    }

    void Find(string text)
    {
        _found.Reset();
        // Matches anywhere in the name and in any case: "sa" finds Sail and Salvaged engine.
        foreach (var goods in Goods)
            if (goods.Contains(text, StringComparison.OrdinalIgnoreCase))
                _found.Get(true).Initialize(Assets.Get<Sprite>("crate"), goods);
        _found.Trim();
    }
}

/// <summary>Whoever works elsewhere can't be chosen.</summary>
public sealed class CrewPicker : Txt_DropdownItemFormatter
{
    /// <summary>
    /// Goes by position alone: index 2, the third entry, is blocked whatever its name.
    /// </summary>
    protected override void AddItem(DropdownItem item, int index) => item.Toggle.Interactable = index != 2;
}

public sealed class WeatherPicker : Txt_EnumDropdown<WeatherMode>
{
    protected override bool TryReturnOption(WeatherMode value, out string option)
    {
        // The term is built from the name of the enum value, so each value needs a term of its
        // own.
        option = new TermRef("Show_Weather_" + value).Text;
        return true;
    }
}
