/*
 * Follows copies of a template through the prefab pool: lent by GetInstance, parked by Repool,
 * then lent again before a new one is made. The pool takes and returns either the object or a
 * component on it, and both stand for the same copy. Misuse is not thrown but logged, so the tests
 * read the log after each wrong step.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class PrefabPoolTests : HeadlessTest
{
    sealed class Sail : Component;

    [Fact]
    public void Copies_are_parked_and_lent_again_in_their_order()
    {
        var template = SceneObject.Inert("boat");
        SceneObject first = PrefabPool.GetInstance(template), second = PrefabPool.GetInstance(template);
        var gone = PrefabPool.GetInstance(template, new(1, 2, 3), Quaternion.Identity);
        // The order of return decides the order of lending: gone is first in line, then second,
        // then first.
        foreach (var boat in new[] { gone, second, first }) PrefabPool.Repool(boat);
        Assert.False(first.ActiveInHierarchy);
        // A parked copy destroyed from outside must be skipped, so the next request gets second
        // and not a dead object.
        gone.Destroy();

        Assert.Same(second, PrefabPool.GetInstance(template));
        Assert.True(second.ActiveInHierarchy);
        Assert.Same(first, PrefabPool.GetInstance(template));
        Game.Step();
        Assert.Equal("'boat' which was instantiate by the PrefabPool was destroyed!", Assert.Single(TakeLog()).Message);
    }

    [Fact]
    public void Only_what_it_lent_comes_back_and_only_once()
    {
        var template = SceneObject.Inert("boat");
        template.Add<Sail>();
        var sail = PrefabPool.GetInstance(template.Get<Sail>()!);
        PrefabPool.Repool(sail);
        // Sail and object are one copy, so this is a second return of something already parked.
        PrefabPool.Repool(sail.SceneObject);
        Assert.Equal("Trying to repool 'boat' which is already in the PrefabPool!", Assert.Single(TakeLog()).Message);
        Assert.Same(sail, PrefabPool.GetInstance(template.Get<Sail>()!));
        // Had the double return parked the copy twice, this request would lend out the same sail
        // again.
        Assert.NotSame(sail, PrefabPool.GetInstance(template.Get<Sail>()!));

        PrefabPool.Repool(new SceneObject("found at sea"));
        Assert.StartsWith("PrefabPool.Release was called for an instance that was not", Assert.Single(TakeLog()).Message);

        Scenes.Load("Next", new Template("Next"));
        // Loading another scene must not leave the pool handing out objects that no longer exist.
        Assert.True(PrefabPool.GetInstance(template.Get<Sail>()!).Exists());
    }
}
