using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>The attributes that the player may wish for in a crew.</summary>
public sealed class Txt_DrifertAttributeTypeDropDown : Txt_EnumDropdown<AttributeType>
{
    [Authored(Default = "attributes")] DrifterAttributes _drifterAttributes = null!;
    [Authored] TermRef _noneOptionOverride;

    protected override bool TryReturnOption(AttributeType value, out string option)
    {
        var attribute = _drifterAttributes.ReturnAttribute(value);
        option = (attribute?.Name ?? _noneOptionOverride).Text;
        return attribute?.ShowInRerollDropdown ?? value == AttributeType.None;
    }
}
