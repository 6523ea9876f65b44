namespace WrackleGame;

/// <summary>Something with a picture and a tooltip.</summary>
public interface IIconProvider : ITooltipProvider
{
    Sprite? GetIcon();

    /// <summary>Those with a tooltip of a kind of their own open that one.</summary>
    void ShowTooltip(SceneObject trigger, bool delayed) => TooltipPanel.ShowTooltip(this, delayed);

    void HideTooltip() => TooltipPanel.HideTooltip(this);
}

/// <summary>A picture with its tooltip text, for things that have no definition of their own.</summary>
public sealed class IconProperties : Asset, IIconProvider
{
    [Authored] Sprite _sprite = null!;
    [Authored] TermRef _tooltipText;

    public Sprite Sprite => _sprite;
    public TermRef TooltipText => _tooltipText;

    Sprite? IIconProvider.GetIcon() => _sprite;

    string ITooltipProvider.GetTooltip(TooltipBuilder tooltipBuilder) => _tooltipText.Text;
}

/// <summary>Shows a provider's picture, and its tooltip while the pointer rests on it.</summary>
public class Icon : UiElement, IPointerEnterHandler, IPointerExitHandler, IPointerClickHandler
{
    [Authored] Image? _targetImage;

    IIconProvider? _iconProvider;

    public void Initialize(IIconProvider? iconProvider, bool forceActive = false)
    {
        if (iconProvider is null)
        {
            Log.Warning("Icon could not be initialized, IIconProvider == null!", this);
            return;
        }
        _iconProvider = iconProvider;
        if (_targetImage.Exists()) _targetImage.Sprite = iconProvider.GetIcon();
        if (forceActive) SceneObject.SetActive(true);
    }

    public virtual void OnPointerEnter(PointerEvent e) => _iconProvider?.ShowTooltip(SceneObject, delayed: true);

    public virtual void OnPointerExit(PointerEvent e) => _iconProvider?.HideTooltip();

    public virtual void OnPointerClick(PointerEvent e) => _iconProvider?.ShowTooltip(SceneObject, delayed: false);

    protected override void OnDisabled() => _iconProvider?.HideTooltip();
}

/// <summary>A picture beside a few words.</summary>
public sealed class IconWithLabel : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _label = null!;

    public void Initialize(Sprite? sprite, string label) => (_icon.Sprite, _label.Text) = (sprite, label);
}

/// <summary>A picture beside a text of the game, which follows the language.</summary>
public sealed class IconWithLocalize : UiElement
{
    const string TERM_MissingTerm = "MissingTerm";

    [Authored] Image _icon = null!;
    [Authored] Label _localize = null!;

    // The key stands there as a picture.
    protected override void OnCreated() => _localize.Rewrite = TextManager.ReplaceVariablesWithEmptyString;

    public void Initialize(Sprite? sprite, TermRef term) =>
        (_icon.OverrideSprite, _localize.Term) = (sprite, term.IsEmpty ? new(TERM_MissingTerm) : term);
}

/// <summary>Chooses its picture from a table.</summary>
public abstract class IconContainer<T> : UiElement where T : struct, Enum
{
    public sealed class Entry
    {
        [Authored] T _id;
        [Authored] Sprite _sprite = null!;

        public T Id => _id;
        public Sprite Sprite => _sprite;
    }

    [Authored] Image _image = null!;
    [Authored] Entry[] _icons = [];

    public void Initialize(T id)
    {
        if (Array.Find(_icons, icon => EqualityComparer<T>.Default.Equals(icon.Id, id)) is { } found)
            _image.OverrideSprite = found.Sprite;
    }
}
