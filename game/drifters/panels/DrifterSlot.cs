namespace WrackleGame;

/// <summary>A place for one drifter, which may be empty.</summary>
public sealed class DrifterSlot : UiElement
{
    [Authored] SceneObject _emptySlot = null!, _drifterSlot = null!;
    [Authored] Image _drifterPortrait = null!;
    [Authored] Label _drifterName = null!;

    public void SetDrifter(Agent? drifter)
    {
        _emptySlot.SetActive(!drifter.Exists());
        _drifterSlot.SetActive(drifter.Exists());
        if (!drifter.Exists()) return;
        _drifterPortrait.Texture = PortraitGenerator.ReturnPortraitTexture(drifter.Descriptor);
        _drifterName.Text = drifter.Name;
    }
}
