global using Tolvix.Engine;
global using Core.Security;
global using Vostrel.Core;
