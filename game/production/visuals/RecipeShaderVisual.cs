/*
 * Writes the batch's state into the renderer's shader values, one for each authored parameter.
 * Starting, updating and finishing all go through UpdateRecipe, which turns seconds into a
 * fraction of the production time.
 */
namespace WrackleGame;

/// <summary>Values of one renderer's shader that follow the batch's progress or its pollution.</summary>
public sealed class RecipeShaderVisual : RecipeVisual
{
    public enum Property { Progress = 0, Pollution = 1 }

    public readonly record struct ShaderFloatParameter(
        [field: Authored] string Name, [field: Authored] Property Property, [field: Authored] RangedFloat Limits)
    {
        /// <summary>
        /// The fraction is held within 0 and 1, so 1.2 gives the same value as 1.
        /// </summary>
        public void SetParameter(ShaderValues values, float fraction) => values.Set(Name, Limits.Evaluate(fraction.Clamp01()));
    }

    [Authored] ShaderFloatParameter[] _shaderFloatParameters = [];
    [Authored] MeshRenderer _renderer = null!;

    public override void StartRecipe(float startProgress) => UpdateRecipe(startProgress);

    public override void UpdateRecipe(float progress)
    {
        foreach (var parameter in _shaderFloatParameters)
        {
            // Pollution comes from the batch itself, whatever progress was passed in.
            var seconds = parameter.Property == Property.Pollution ? Batch.ProgressPollution : progress;
            // 30 seconds of a batch of 120 give 0.25.
            parameter.SetParameter(_renderer.Values, seconds / Batch.ProductionTime);
        }
    }

    /// <summary>
    /// The whole production time makes progress 1; pollution parameters still show what the batch
    /// has.
    /// </summary>
    public override void FinishRecipe() => UpdateRecipe(Batch.ProductionTime);
}
