namespace WrackleGame;

public enum DPadMenuId { None = 0, BuildMenu = 1, GameSpeed = 2, Panels = 3, Overlays = 4, Architect = 5, Decoration = 6 }

/// <summary>One direction of the D-pad: its menu, and its sign on the screen.</summary>
public class DPadButtonProperties : Asset
{
    const float GreyedAlpha = 0.35f;

    [Authored] DPadMenuId _menuId;
    [Authored] Sprite? _icon;
    /// <summary>Without one the usual sign turns pale.</summary>
    [Authored] Sprite? _iconNonInteractable;

    public DPadMenuId MenuId => _menuId;

    public bool Interactable { get; private set; }

    /// <summary>Where its sign is shown; none while another set is in force.</summary>
    public Image? Image { get; private set; }

    public virtual bool IsInteractable() => true;

    public virtual void Enable(Image image)
    {
        Image = image;
        Refresh();
    }

    public virtual void Disable()
    {
        if (Image.Exists()) Image.OverrideSprite = null;
        (Image, Interactable) = (null, false);
    }

    protected void Refresh()
    {
        Interactable = Image.Exists() && IsInteractable();
        if (!Image.Exists()) return;
        Image.OverrideSprite = Interactable ? _icon : _iconNonInteractable ?? _icon;
        Image.Color = Image.Color with { A = Interactable || _iconNonInteractable is not null ? 1 : GreyedAlpha };
    }
}
