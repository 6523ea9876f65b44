/*
 * Turns a look into whatever the chosen type shows it by. SetNormal and its siblings end in Show,
 * which sends a trigger to the animator or changes the target graphic. Code can also set triggers,
 * bools and integers of its own on the animator; the last such trigger is remembered so that the
 * next one can take it back.
 */
namespace WrackleGame;

/// <summary>Shows the five looks of a control on something that isn't one: by tint, by picture, or through an animator.</summary>
public sealed class Transition
{
    [Authored] LookTransition _type = LookTransition.Tint;
    [Authored] Graphic? _targetGraphic;
    [Authored] Animator? _targetAnimator;
    [Authored] ColorBlock _colors = new();
    [Authored] LookSprites _sprites = new();
    [Authored] LookTriggerNames _triggers = new();

    string _customAnimationTrigger = "";

    public Transition() { }

    public Transition(Animator animator) => (_type, _targetAnimator) = (LookTransition.Animation, animator);

    public LookTransition Type => _type;

    /// <summary>
    /// Null for any other type and while the animator is gone or inactive, which turns the animator
    /// calls below into no-ops.
    /// </summary>
    [OnlyAlive]
    Animator? Animator => _type == LookTransition.Animation && _targetAnimator is { IsAlive: true, IsActiveAndEnabled: true }
        ? _targetAnimator
        : null;

    public void SetNormal() => Show(Look.Normal);

    public void SetHighlighted() => Show(Look.Highlighted);

    public void SetPressed() => Show(Look.Pressed);

    public void SetSelected() => Show(Look.Selected);

    public void SetDisabled() => Show(Look.Disabled);

    public void Show(Look look)
    {
        // Animation comes first because it needs no graphic, and the next branch leaves without
        // one. A Style type whose graphic isn't an image with a style falls through to the tint.
        if (_type == LookTransition.Animation) TriggerAnimation(_triggers.For(look));
        else if (_type == LookTransition.None || !_targetGraphic.Exists()) return;
        else if (_type == LookTransition.Style && _targetGraphic is Image { Style: not null } box) box.Look = look;
        else if (_type != LookTransition.SpriteSwap) _targetGraphic.FadeTint(_colors.For(look), _colors.FadeSeconds);
        else if (_targetGraphic is Image image) image.OverrideSprite = _sprites.For(look);
    }

    /// <summary>Takes back the triggers that the animator hasn't used yet.</summary>
    public void TriggerAnimation(string name)
    {
        if (Animator is not { } animator || name.Length == 0) return;
        // A trigger left waiting would fire later and pull the animator back to an outdated look.
        for (var look = Look.Normal; look <= Look.Disabled; look++) animator.ResetTrigger(_triggers.For(look));
        animator.ResetTrigger(_customAnimationTrigger);
        animator.SetTrigger(name);
    }

    public void SetAnimatorTrigger(string name)
    {
        TriggerAnimation(name);
        // Stored only after the call, which still needs the previous name to reset it.
        _customAnimationTrigger = name;
    }

    public void SetAnimatorBool(string name, bool value) => Animator?.SetBool(name, value);

    public void SetAnimatorInteger(string name, int value) => Animator?.SetInt(name, value);
}
