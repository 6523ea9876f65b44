namespace WrackleGame;

/// <summary>A clip that is stretched over the time of the batch.</summary>
public sealed class RecipeAnimationVisual : RecipeVisual
{
    [Authored] Animator _animator = null!;
    /// <summary>Its state in the animator's table bears its name.</summary>
    [Authored] PoseClip _clip = null!;

    public override void StartRecipe(float startProgress)
    {
        _animator.Speed = _clip.Length / Batch.ProductionTime;
        _animator.Play(_clip.Name, startProgress / Batch.ProductionTime);
    }

    public override void PauseRecipe() => _animator.Speed = 0;

    public override void FinishRecipe() => _animator.Speed = 0;
}
