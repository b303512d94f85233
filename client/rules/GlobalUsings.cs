global using Core.Extension;
global using Core.Security;
global using Vostrel.Core;
global using Vostrel.Core.Extension;
