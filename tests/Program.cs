/*
 * Passes the three values after its command to EndlessSaver, and otherwise returns 0.
 */
using Wrackle.Tests;

return args is [EndlessSaver.Command, var target, var one, var other] ? EndlessSaver.SaveEndlessly(target, one, other) : 0;
