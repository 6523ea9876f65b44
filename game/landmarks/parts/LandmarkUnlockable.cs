using System.Collections;

namespace WrackleGame;

/// <summary>
/// A door or a lock that opens before the player's eyes: by an animator, or as a variant of the landmark's model.
/// </summary>
public abstract class LandmarkUnlockable : SceneBehaviour
{
    const string VariantGroup = "lock", Shut = "shut", Open = "open";

    [Authored] CameraControllerCinematicLock _cinematicLock = new();
    [Authored] Animator? _animator;
    [Authored] string _animatorLockedParameter = "Locked";
    [Authored] string _animatorUnlockParameter = "Unlock";
    [Authored] float _animatorUnlockDuration;
    [Authored] SoundEvent? _unlockSound;

    [OnlyAlive] ModelView? Model =>
        GetInParents<LandmarkLayout>()?.Model is { } model && model.Layout.HasVariant(VariantGroup, Open) ? model : null;

    public virtual void InitializeLocked() => Show(isLocked: true);

    public virtual void InitializeUnlocked() => Show(isLocked: false);

    public virtual IEnumerator Unlock()
    {
        if (!_animator.Exists() && !Model.Exists()) yield break;
        yield return _cinematicLock.LockRoutine();
        _animator.OrNull()?.SetTrigger(_animatorUnlockParameter);
        Show(isLocked: false);
        AudioManager.Play(_unlockSound);
        // Real time: the player may pay while the game stands still.
        yield return Wait.RealSeconds(_animatorUnlockDuration);
        _cinematicLock.Unlock();
    }

    void Show(bool isLocked)
    {
        _animator.OrNull()?.SetBool(_animatorLockedParameter, isLocked);
        Model?.SetVariant(VariantGroup, isLocked ? Shut : Open);
    }
}

public sealed class LandmarkActionSalvageableUnlockable : LandmarkUnlockable
{
    [Authored] LandmarkSalvageableCategory _category = null!;

    /// <summary>False when it is the lock of another category.</summary>
    public bool Initialize(LandmarkActionSalvage.Category category)
    {
        if (category.CategoryAsset != _category) return false;
        if (category.Unlocked) InitializeUnlocked();
        else InitializeLocked();
        return true;
    }
}

public sealed class LandmarkRescueableUnlockable : LandmarkUnlockable
{
    public void Initialize(LandmarkActionRescue.Rescueable rescueable)
    {
        if (rescueable.Unlocked) InitializeUnlocked();
        else InitializeLocked();
    }
}
