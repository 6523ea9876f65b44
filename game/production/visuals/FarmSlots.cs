/*
 * Keeps one pooled visual for each slot of a farm, at the same index as the slot's place in
 * TransformData. Initialize must come first: until then the array is empty and the other calls do
 * nothing. Display fills a slot, Update, Pause and Finish pass the batch's state on to its visual,
 * and Remove gives the visual back to the pool.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The places of a farm's slots, each showing what ripens in it.</summary>
public sealed class FarmSlots : Slots
{
    RecipeVisual?[] _farmVisualSlots = [];

    public void Initialize()
    {
        PlaceAtAnchors("slot");
        _farmVisualSlots = new RecipeVisual?[Count];
    }

    public void Display(int farmQueueIndex, QueuedRecipe queuedRecipe)
    {
        // The old visual must go back to the pool before its entry is overwritten.
        Remove(farmQueueIndex);
        // A batch beyond the last slot, or a recipe without prefabs, leaves nothing on show.
        if (farmQueueIndex >= _farmVisualSlots.Length || !queuedRecipe.Recipe!.VisualPrefabs.TryGetRandom(out var look)) return;
        var visual = _farmVisualSlots[farmQueueIndex] = PrefabPool.GetInstance(look, Parent!);
        TransformData[farmQueueIndex].Apply(visual.Transform);
        visual.Initialize(queuedRecipe);
        // A batch may be shown when it is already under way or done, so it starts at its progress
        // or goes straight to the finished look.
        if (queuedRecipe.RemainingTime > 0) visual.StartRecipe(queuedRecipe.Progress);
        else visual.FinishRecipe();
    }

    public void Update(int index, float progress)
    {
        if (TryGetRecipeVisual(index, out var visual)) visual.UpdateRecipe(progress);
    }

    public void Pause(int index)
    {
        if (TryGetRecipeVisual(index, out var visual)) visual.PauseRecipe();
    }

    public void Finish(int index)
    {
        if (TryGetRecipeVisual(index, out var visual)) visual.FinishRecipe();
    }

    public void Remove(int index)
    {
        if (!TryGetRecipeVisual(index, out var visual)) return;
        visual.Repool();
        _farmVisualSlots[index] = null;
    }

    public void RemoveAll()
    {
        for (var index = 0; index < _farmVisualSlots.Length; index++) Remove(index);
    }

    /// <summary>
    /// An index out of range, an empty slot and a visual that no longer exists all give false, so
    /// callers need no checks of their own.
    /// </summary>
    public bool TryGetRecipeVisual(int index, [NotNullWhen(true)] out RecipeVisual? visual) =>
        (visual = _farmVisualSlots.IsValidIndex(index) ? _farmVisualSlots[index] : null).Exists();
}
