namespace WrackleGame;

/// <summary>One that can be kept from taking the selection.</summary>
public sealed class CustomDropDown : Dropdown
{
    [Authored] bool _isSelectable = true;

    public override void Select()
    {
        if (_isSelectable) base.Select();
    }
}
