/*
 * Answers ITEM with the authored item's localized name; other names, or ITEM without an item, come
 * back unchanged, which LocalizationParameters takes as no answer.
 */
namespace WrackleGame;

/// <summary>Fills {ITEM} in a text.</summary>
public sealed class ItemParameter : ILocalizationParameter
{
    [Authored] ItemProperties? _itemProperties;

    public string GetParameterValue(string name) => name == "ITEM" ? _itemProperties?.LocalizedName ?? name : name;
}
