/*
 * Shows and hides signs above a thing and keeps hidden ones for later use. AddIcon takes a
 * WorldIcon from GetIcon, fills it, restacks and joins the update manager; removing the last shown
 * sign leaves it again. While joined, the handler scales itself and turns to the camera each time
 * it is updated.
 */
namespace WrackleGame;

/// <summary>One sign above a thing in the world.</summary>
public sealed class WorldIcon : Component
{
    [Authored] SpriteRenderer _spriteRenderer = null!;

    public IconProperties? Properties { get; private set; }

    public void Initialize(IconProperties properties)
    {
        Properties = properties;
        _spriteRenderer.Sprite = properties.Sprite;
        SceneObject.SetActive(true);
    }
}

/// <summary>Stacks signs above a thing: out of order, homeless, asleep. It costs nothing while there are none.</summary>
public sealed class WorldIconHandler : WorldInteractable, IUpdateManagerUpdateTarget
{
    [Authored] ChildOffsetter? _childOffsetter;
    [Authored(Default = "world_icon")] Template _iconPrefab = null!;

    readonly List<WorldIcon> _icons = [];
    /// <summary>
    /// Keeps registering and leaving in pairs, so that adding a second sign doesn't register the
    /// handler twice.
    /// </summary>
    bool _isRegisteredToUpdateManager;

    public void AddIcon(IconProperties properties)
    {
        GetIcon(properties).Initialize(properties);
        Restack();
        RegisterToUpdateManager();
    }

    public void RemoveIcon(IconProperties properties)
    {
        // Looks only at signs that are shown, since a hidden one keeps its old properties and
        // would match as well.
        var shown = _icons.Find(icon => icon.Exists() && icon.Properties == properties && icon.SceneObject.ActiveSelf);
        if (!shown.Exists()) return;
        // The sign is hidden and not destroyed, so GetIcon can hand it out again for other
        // properties.
        shown.SceneObject.SetActive(false);
        Restack();
        if (!HasActiveIcons()) UnregisterFromUpdateManager();
    }

    public void ClearAllIcons()
    {
        foreach (var icon in _icons)
            if (icon.Exists()) icon.SceneObject.SetActive(false);
        UnregisterFromUpdateManager();
    }

    public bool HasActiveIcons() => _icons.Exists(static icon => icon.Exists() && icon.SceneObject.ActiveSelf);

    /// <summary>The one with these properties, else one that rests, else a new one.</summary>
    public WorldIcon GetIcon(IconProperties properties)
    {
        // Destroyed signs must go first, because the searches below read their properties and
        // scene objects without checking.
        _icons.RemoveAll(static icon => !icon.Exists());
        // A match counts even if it is shown already, so adding the same properties twice leaves
        // one sign. That one sign is then gone after a single removal.
        var found = _icons.FindLast(icon => icon.Properties == properties).OrNull()
            ?? _icons.FindLast(static icon => !icon.SceneObject.ActiveSelf);
        if (found.Exists()) return found;
        found = _iconPrefab.Root.Instantiate(Transform).Get<WorldIcon>()!;
        _icons.Add(found);
        return found;
    }

    void IUpdateManagerUpdateTarget.UpdateManager_Update(float deltaTime, int frame)
    {
        if (!HasActiveOverlay()) return;
        ScaleToCamera();
        FaceCamera();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Otherwise the update manager would go on holding a handler that is destroyed.
        UnregisterFromUpdateManager();
    }

    void Restack()
    {
        if (_childOffsetter.Exists()) _childOffsetter.UpdateChildren();
    }

    void RegisterToUpdateManager()
    {
        if (_isRegisteredToUpdateManager) return;
        _isRegisteredToUpdateManager = true;
        GameManager.UpdateManager?.RegisterUpdateTarget(this);
    }

    void UnregisterFromUpdateManager()
    {
        if (!_isRegisteredToUpdateManager) return;
        _isRegisteredToUpdateManager = false;
        GameManager.UpdateManager?.UnregisterUpdateTarget(this);
    }
}
