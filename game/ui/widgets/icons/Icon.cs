/*
 * Passes pointer events on to the provider given to Initialize, which opens and hides the tooltip
 * itself. Resting on the icon asks for a delayed tooltip, a click for one at once. Until a
 * provider is set, the events do nothing.
 */
namespace WrackleGame;

/// <summary>Shows a provider's picture, and its tooltip while the pointer rests on it.</summary>
public class Icon : UiElement, IPointerEnterHandler, IPointerExitHandler, IPointerClickHandler
{
    [Authored] Image? _targetImage;

    IIconProvider? _iconProvider;

    public void Initialize(IIconProvider? iconProvider, bool forceActive = false)
    {
        // Null keeps the earlier provider and picture, and forceActive is then ignored.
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

    /// <summary>
    /// An icon disabled under the pointer takes its tooltip along, without waiting for an exit
    /// event.
    /// </summary>
    protected override void OnDisabled() => _iconProvider?.HideTooltip();
}
